/** A section of the ranking board, and the full ranking behind it. */
export interface RankData {
  /** The field of the board's response that contains the rows. */
  key?: string;
  /** The field of the board's response with the ids of the users whom the signed-in user follows. */
  idsKey?: string;
  type?: string;
  rule?: string;
  itemCnt?: number;
  title: string;
  analPayload?: {code: number; event: string};
  showMore?: boolean;
  period?: string;
  periodName?: string;
}

const article = (rule: string, title: string, more?: Partial<RankData>): RankData => ({
  type: 'RANK_ARTICLE',
  rule,
  itemCnt: 10,
  title,
  ...more,
});

const onBoard = (key: string, code: number, event: string) => ({key, analPayload: {code, event: `排行榜-${event}`}});

export const activityRanks = {
  rankByActivity: {
    key: 'activityList',
    type: '',
    rule: '',
    itemCnt: 3,
    title: '活动练笔',
    analPayload: {code: 20109, event: '发现首页-查看更多活动'},
  },
} satisfies Record<string, RankData>;

export const starRanks = {
  rankByCurrentStar: {
    ...onBoard('wexaStar', 20302, '查看往期WEXA之星'),
    idsKey: 'userFolloweeIds',
    type: '',
    rule: '',
    itemCnt: 1,
    title: 'WEXA之星',
  },
} satisfies Record<string, RankData>;

export const articleRanks = {
  rankByRecommend: {key: 'columnData', rule: 'rankByRecommend', title: '', analPayload: {code: 0, event: ''}},
  rankByStarCount: article('rankByStarCount', '星级文章', onBoard('rankByStarCount', 20303, '查看星级文章')),
  rankByCommentCount: article('rankByCommentCount', '热评文章', onBoard('rankByCommentCount', 20304, '查看热评文章')),
  rankByReadCount: article('rankByReadCount', '最多阅读', onBoard('rankByReadCount', 20305, '查看最多阅读')),
  rankByLikeCount: article('rankByLikeDegree', '最受喜欢', onBoard('rankByLikeDegree', 20306, '查看最受欢迎')),
  rankByFavCount: article('rankByFavCount', '热门收藏'),
  rankByReplyTime: article('rankByReplyTime', '最新评点'),
} satisfies Record<string, RankData>;

const user = (rule: string, title: string, more: Partial<RankData>): RankData => ({
  type: 'RANK_USER',
  rule,
  itemCnt: 5,
  title,
  ...more,
});

export const userRanks = {
  rankByArticleCount: user('rankByArticleCount', '活跃作者', onBoard('activeAuthors', 20307, '查看活跃作者')),
  rankByLikeDegree: user('rankByLikeDegree', '人气作者', onBoard('popularAuthors', 20308, '查看人气作者')),
} satisfies Record<string, RankData>;

export const reviewRanks = {
  rankByLikeCount: {
    key: 'reviewRankList',
    type: 'RANK_REVIEW',
    rule: 'rankByLikeCount',
    itemCnt: 6,
    title: '人气点评',
  },
} satisfies Record<string, RankData>;

export const commentRanks = {
  rankByLikeCount: {
    key: 'commentRankList',
    type: 'RANK_COMMENT',
    rule: 'rankByLikeCount',
    itemCnt: 3,
    title: '人气评论',
  },
} satisfies Record<string, RankData>;

export const columnRanks = {
  hotColumnCount: {key: 'hotColumn', type: 'RANK_HOT_COLUMN', itemCnt: 3, title: '热门专栏'},
} satisfies Record<string, RankData>;

// The filters of a ranking: the names in the menu, and the values for the backend.
export const rankNames = ['日榜', '周榜', '月榜', '全部'];
export const rankValues = ['daily', 'weekly', 'monthly', 'All'];
export const identityNames = ['全部身份', '初中', '高中', '老师', '嘉宾'];
export const identityValues = ['All', 'JuniorMiddle', 'SeniorHigh', 'Teacher', 'Other'];
