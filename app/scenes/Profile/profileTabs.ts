const tab = <T extends string>(text: string, type: T, code: number) => ({
  text,
  type,
  analPayload: {code, event: `用户详情-切换${text}`},
});

/** Tabs of a profile. On a certified teacher's profile they are inside the first tab. */
export const contentTabs = [
  tab('动态', 'dongtai', 70206),
  tab('文章', 'article', 70206),
  tab('点评', 'review', 70208),
  tab('评论', 'comment', 70210),
];

export type ContentTab = (typeof contentTabs)[number];

const more = tab('更多', 'more', 70212);

export const tabData = [...contentTabs, more];

export const teacherTabs = [
  tab('主页', 'home', 70206),
  tab('成就', 'ache', 70206),
  tab('印象', 'impression', 70208),
  more,
];

export type ProfileTab = (typeof tabData | typeof teacherTabs)[number];
