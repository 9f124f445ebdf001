/*
 * Describes how the companion's part of the record is read back: `blankCompanion` gives the
 * defaults, `companion` joins them with readers for single fields, and `companionRecord` places
 * the result under `edu`.
 */
import { initDate } from '../core/dates';
import { date, record, type Share, text, texts, truth } from '../core/reading';
import type { CompanionRecord, EduRole } from './types';

/** A companion with nothing but defaults. */
export const blankCompanion = (): EduRole => ({
  id: '',
  name: '',
  hunger: 100,
  water: 100,
  friendliness: 200,
  eatDay: initDate,
  sayDay: initDate,
  likeFood: [],
  hateFood: [],
  knowLike: [],
  knowHate: [],
  isInit: false,
  items: [],
  maked: [],
  follow: null,
  saidNeedFood: false,
  saidNeedWater: false,
  over: false,
  qixiSay: null,
  qixiGet: false,
});
/**
 * Dates, lists and the two fields that start as null are given their readers by name here.
 */
const companion = record<EduRole>(blankCompanion, {
  eatDay: date,
  sayDay: date,
  likeFood: texts,
  hateFood: texts,
  knowLike: texts,
  knowHate: texts,
  items: texts,
  maked: texts,
  follow: truth,
  qixiSay: text,
});

/**
 * A blank record has no companion, and `eduOver` is still false.
 */
export const companionRecord: Share<CompanionRecord> = {
  blank: () => ({
    edu: null,
    eduOver: false,
  }),
  readers: {
    edu: companion,
  },
};
