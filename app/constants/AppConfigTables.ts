import * as ImageAssets from '@/app/img';
import type {FeedCategory} from '@/packages/common/contract/feedShapes';

export const Categories = {
  ORIGINAL: 'originalFeed',
  REPRINT: 'reprintFeed',
  NOTICE: 'noticeFeed',
  ACTIVITY: 'activityFeed',
} as const satisfies Record<string, FeedCategory>;

export const SubCategories = {HOMEWORK: 'homework'} as const;

/** Whether the editor writes a new article or changes one. */
export const OperTypes = {CREATE: 'create', UPDATE: 'update'} as const;

interface ChooseType {
  category: FeedCategory;
  icon: typeof ImageAssets.Original;
  name: string;
  intro: string;
  /** Whether every user may write this kind of text. If false, the user needs a permission. */
  enable: boolean;
  tags?: string[];
}

/** The kinds of text that a user can start. */
export const ChooseTypes: ChooseType[] = [
  {
    category: Categories.ORIGINAL,
    icon: ImageAssets.Original,
    name: '文章',
    intro: '平台作者独立完成的原创文章，或站外优质内容的转载',
    enable: true,
  },
  {
    category: Categories.NOTICE,
    icon: ImageAssets.Document,
    name: '通知',
    intro: '便于平台站务管理，仅有编辑权限的用户可发布',
    enable: false,
    tags: ['通知'],
  },
  {
    category: Categories.ACTIVITY,
    icon: ImageAssets.Activity,
    name: '活动',
    intro: '在版块、校园或全平台发起活动，可选长文征稿和短评留言',
    enable: false,
  },
];

/** Headings of the sections of recommended tags, in the order shown. */
export const RecommendTagsConfig = {
  plateData: {icon: ImageAssets.ManagementForum, title: '版块（优质作品的分类汇聚）'},
  activityData: {icon: ImageAssets.MineActivity, title: '活动（正在进行的主题写作）'},
  interestData: {icon: ImageAssets.MineColumn, title: '专栏（热门的公开专栏）'},
  myClassSiteData: {icon: ImageAssets.ContributeClass, title: '班级（我加入的班级）'},
  myPlateData: {icon: ImageAssets.ManagementForum, title: '版块（我管理的版块）'},
  myInterestData: {icon: ImageAssets.MineColumn, title: '专栏（我管理的专栏）'},
  corpus: {icon: ImageAssets.ContributeCollection, title: '命题作文集（我班级的命题作文）'},
};

export const SearchAllTagsConfig = {
  classSite: {icon: ImageAssets.MineClass, title: '班级命题作文标签'},
  activity: {icon: ImageAssets.MineActivity, title: '活动标签'},
  interest: {icon: ImageAssets.MineColumn, title: '专栏标签'},
};

export const TagTabsConfig = [
  {type: 'all', name: '全部', tabIndex: 0},
  {type: 'classSite', name: '班级', tabIndex: 1},
  {type: 'activity', name: '活动', tabIndex: 2},
  {type: 'interest', name: '专栏', tabIndex: 3},
];

/** Headings on the page where the author chooses the groups that show an activity or a notice. */
export const ConfigurationConfig = {
  globalActivity: {icon: ImageAssets.MineActivity, title: '全平台活动', data: {name: '全平台'}},
  globalNotice: {icon: ImageAssets.ContributeNotice, title: '全平台通知', data: {name: '全平台'}},
  plate: {icon: ImageAssets.ManagementForum, title: '我管理的版块'},
  column: {icon: ImageAssets.MineColumn, title: '我管理的专栏'},
  campus: {icon: ImageAssets.MineClass, title: '我管理的学校'},
  classSite: {icon: ImageAssets.ContributeClass, title: '我管理的班级'},
};

export const PublishChannels = {
  PublishToCommunity: 'PublishToCommunity',
  PublishToClassSite: 'PublishToClassSite',
  PrivacySave: 'PrivacySave',
  SaveModify: 'SaveModify',
  PublishReprint: 'PublishReprint',
} as const;

export type PublishChannel = keyof typeof PublishChannels;

interface PublishChannelEntry {
  category: PublishChannel;
  subCategory?: string;
  icon: typeof ImageAssets.Original;
  name: string;
  intro: string;
}

export const PublishChannelConfig: Record<PublishChannel, PublishChannelEntry> = {
  PublishToCommunity: {
    category: PublishChannels.PublishToCommunity,
    icon: ImageAssets.ContributorCommunity,
    name: '投稿到社区',
    intro: '公开发布作品，可投稿到版块、活动、专栏等',
  },
  PublishToClassSite: {
    category: PublishChannels.PublishToClassSite,
    subCategory: SubCategories.HOMEWORK,
    icon: ImageAssets.HandHomeworkClass,
    name: '交作业到班级',
    intro: '发布到班级作业集，仅所在班级管理员可见',
  },
  PrivacySave: {
    category: PublishChannels.PrivacySave,
    icon: ImageAssets.SavePrivately,
    name: '私密保存',
    intro: '文章仅自己可见，可手动公开到社区',
  },
  SaveModify: {
    category: PublishChannels.SaveModify,
    icon: ImageAssets.SaveRevise,
    name: '保存修改',
    intro: '提交的修改会覆盖之前的正文内容',
  },
  PublishReprint: {
    category: PublishChannels.PublishReprint,
    icon: ImageAssets.ContributorCommunity,
    name: '发布转载',
    intro: '转载将不会进入任何版块、排行及推荐位',
  },
};

/**
 * The pages for writing an article. They are skipped when the app goes back after the article was published or deleted.
 */
export const needIgnoreRoutes = [
  'PUBLISH_ARTICLE',
  'PUBLISH_PREVIEW',
  'ACTIVITY_CONFIGURATION',
  'NOTICE_CONFIGURATION',
  'TAG_MANAGER',
  'SEARCH_TAG',
  'SUBMISSION_MANAGER',
  'HOMEWORK_SUBMISSION_MANAGER',
];
