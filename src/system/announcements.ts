/** What every player should know, the newest first. */
export const announcements: readonly string[] = [
  '游戏不需要联网，存档只保存在这台设备上。清除浏览器或应用的数据会连同存档一起删除。“系统-操作-上传存档”导出的文件可以留作备份，也可以在别的手机上读取：在“切换存档”中点一个空存档，再点“读取存档文件”。',
];
