/** The types of users, with the labels that users choose from. */
export const identityChoices = [
  ['normal', '学生-小学/初中/高中生'],
  ['teacher', '老师-中小学生老师'],
  ['parent', '家长-学生家长'],
  ['other', '其他-社会人士/特邀嘉宾/大学生等'],
] as const;

export type Identity = (typeof identityChoices)[number][0];
