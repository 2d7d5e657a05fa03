export const ActivityArticleMenus = {
  MenuTypes: ['score', 'previewStatus'],
  PreviewStatusMenus: [
    {name: '全部', index: 0, value: 'all'},
    {name: '已点评', index: 1, value: 'done'},
    {name: '未点评', index: 2, value: 'none'},
  ],
  ScoreMenus: [
    {name: '综合分', index: 0, value: {sortBy: 'comprehensiveScore', sortOrder: 'desc'}},
    {name: '投稿时间', index: 1, value: {sortBy: 'contributedAt', sortOrder: 'desc'}},
  ],
} as const;

export type ScoreMenu = (typeof ActivityArticleMenus.ScoreMenus)[number];
export type PreviewStatusMenu = (typeof ActivityArticleMenus.PreviewStatusMenus)[number];
