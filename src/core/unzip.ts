import { gunzipSync } from 'fflate';

/** Unpacks a file from another phone in browsers without `DecompressionStream`. */
export function unzip(bytes: Uint8Array, longest: number): string {
  const end = new DataView(bytes.buffer, bytes.length - 8);
  // The library reserves as many bytes as the file claims to hold; a character takes three at most.
  if (end.getUint32(4, true) > longest * 3) throw new Error('The packed text is too long');
  const content = gunzipSync(bytes);
  if (end.getUint32(0, true) !== crc32(content)) throw new Error('The packed text was changed');
  return new TextDecoder().decode(content);
}

function crc32(bytes: Uint8Array): number {
  let sum = -1;
  for (const byte of bytes) {
    sum ^= byte;
    for (let bit = 0; bit < 8; bit++) sum = (sum >>> 1) ^ (sum & 1 ? 0xedb88320 : 0);
  }
  return ~sum >>> 0;
}
