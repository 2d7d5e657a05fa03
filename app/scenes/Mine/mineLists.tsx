import {openList} from '@/app/components/lists/generalList';
import type {ListPropsOf, PageConfig, PassedFromOpener} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import type {NavBarProps} from '@/app/components/NavBar';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import type {GuidanceImageType} from '@/app/components/overlays/guidance/GuidanceImageTypes';
import {ListViewLocations} from '@/app/constants/listLocations';
import {ColumnAdd, SearchBlack} from '@/app/img';
import {open} from '@/app/router';
import {getStore} from '@/app/services/currentStore';
import {hideClassGuide, hideColumnGuide} from '@/app/services/guide/guideActions';
import {isClassGuideShowed, isColumnGuideShowed} from '@/app/services/guide/guideSelectors';
import {FeedListContainer, type FeedListProps} from '@/packages/content/containers/FeedListContainer';
import {GroupListContainer, type GroupListProps} from '@/packages/content/containers/GroupListContainer';
import {TimelineContainer} from '@/packages/content/containers/TimelineContainer';
import {openActivitySquare} from '../Activity/openActivitySquare';
import {ClassList} from './ClassList';
import type {MineProps} from './mineProps';

type Viewer = Pick<MineProps, 'activeUserId'>;

/** Tells analytics from which list an article or group was opened. */
const from = (source: string, subSource: string, {activeUserId: objectId}: Viewer) => ({
  from: {source, subSource, objectId},
});

export type MineArticlesProps = ListPropsOf<typeof FeedListContainer, 'from'>;
type ArticleList = PageConfig<MineArticlesProps>;

/** Configures a list of articles: their cell, the text of an empty list, and what can be done with an article. */
const articlePageConfig = (
  location: keyof typeof ListViewLocations,
  desc: string,
  listCellOpers: ArticleList['listCellOpers'],
  actionSheetOptions?: string[],
): ArticleList => ({
  listPropName: 'datas',
  location: ListViewLocations[location],
  hideSeperator: true,
  empty: {emptyType: 'EMPTY_CONTRIBUTE', desc},
  listCellOpers,
  listCellProps: passThrough('from'),
  actionSheetOptions,
});

/** Without `subSource`, articles opened from the list don't count for the "mine" tab in analytics. */
const articleListOpener =
  (title: string, dataType: FeedListProps['dataType'], pageConfig: ArticleList, subSource?: string) =>
  (props: MineProps) =>
    openList<typeof FeedListContainer, PassedFromOpener<'from'>>({
      title,
      Container: FeedListContainer,
      listConfig: {
        userId: props.activeUserId,
        dataType,
        ...(subSource && from('mine', subSource, props)),
        pageConfig,
      },
    });

const publicArticles = articlePageConfig('MY_PUBLIC_ARTICLE', '还未发布任何作品', passThrough('deleteFeed'), [
  '删除文章',
  '取消',
]);

export const openPublicArticles = articleListOpener('公开文章', 'userFeed', publicArticles, 'public');

/** Opened by a tap on the number of this month's articles. */
export const openArticlesFromCount = articleListOpener('公开文章', 'userFeed', publicArticles);

/** The values of `dataType` for lists of non-public articles, by the lists' titles. */
export const NON_PUBLIC_TYPES = {私密文章: 'privacyFeed', 我的作业: 'homeworkFeed'} as const;

export const nonPublicPageConfig = (desc: string, actionSheetOptions?: string[]) =>
  articlePageConfig(
    'MY_PRIVACY_ARTICLE',
    desc,
    passThrough('deleteFeed', 'destroyFeed', 'fetchFeedUsage'),
    actionSheetOptions,
  );

export const openPrivateArticles = articleListOpener(
  '私密文章',
  NON_PUBLIC_TYPES.私密文章,
  nonPublicPageConfig('还没有自己的小秘密', ['公开发布', '删除文章', '取消']),
  'privacy',
);

export const openHomework = articleListOpener(
  '我的作业',
  NON_PUBLIC_TYPES.我的作业,
  nonPublicPageConfig('快来提交你的作业吧'),
  'homework',
);

export const openCollection = articleListOpener(
  '我的收藏',
  'favFeed',
  articlePageConfig('MY_COLLECTED_ARTICLES', '收藏作品，闲暇时看看', passThrough('deleteFeedFav'), [
    '取消收藏',
    '取消',
  ]),
  'fav',
);

export const openDrafts = articleListOpener(
  '我的草稿',
  'feedDraft',
  articlePageConfig('DRAFT_BOX', '空空如也', passThrough('deleteDraft', 'resolveConflictDraft'), ['删除草稿', '取消']),
);

export const openMoments = (props: MineProps) =>
  openList<typeof TimelineContainer, PassedFromOpener<'from' | 'parent' | 'hideTimelineGuide'>>({
    title: '我的动态',
    Container: TimelineContainer,
    listConfig: {
      userId: props.activeUserId,
      fetchType: 'personal',
      ...from('mine', 'moments', props),
      pageConfig: {
        listPropName: 'datas',
        location: ListViewLocations.DYNAMIC_LIST,
        isSelf: true,
        needEmptyRefresh: true,
        disableRefreshControl: true,
        empty: {emptyType: 'EMPTY_CONTRIBUTE', desc: '快去发布第一条动态吧'},
        listCellProps: passThrough('parent', 'userId', 'hideTimelineGuide', 'from'),
        // the cells open the pages for forwarding and reporting themselves
        listCellOpers: passThrough('likeTimeline', 'unlikeTimeline', 'deleteTimeline'),
      },
    },
  });

interface GroupListConfig extends GroupListProps, PassedFromOpener<'from'> {
  component?: typeof ClassList;
  pageConfig: PageConfig<ListPropsOf<typeof GroupListContainer, 'from'>>;
  navConfig?: NavBarProps;
}

export const openGroups = (
  title: string,
  userId: string | undefined,
  source: string,
  {pageConfig, ...config}: GroupListConfig,
) =>
  openList<typeof GroupListContainer, PassedFromOpener<'from'>>({
    title,
    Container: GroupListContainer,
    listConfig: {
      userId,
      ...from(source, '', {activeUserId: userId}),
      ...config,
      pageConfig: {listPropName: 'groups', hideSeperator: true, listCellProps: passThrough('from'), ...pageConfig},
    },
  });

export const rightButtonProps = (
  rightImage: NavBarProps['rightImage'],
  rightLabel: string,
  rightClickEvent: () => void,
  rightAnalPayload?: NavBarProps['rightAnalPayload'],
) => ({showRightImage: true, rightImage, rightLabel, rightClickEvent, rightAnalPayload, clickWidth: 80});

/** Shows a hint once, and only to users whose list is empty. */
const guideIfEmpty =
  (
    isShowed: typeof isClassGuideShowed,
    hide: typeof hideClassGuide,
    guidanceText: string,
    imageType: GuidanceImageType,
  ) =>
  (rows?: {length?: number}) => {
    const {dispatch, getState} = getStore();
    if (rows?.length !== 0 || isShowed(getState())) return;
    dispatch(hide());
    showGuidance({guidanceText, nextText: '我知道了', imageType});
  };

interface ClassListLook extends PassedFromOpener<'from'> {
  desc?: string;
  barColor?: string;
}

export const openClasses = (
  {activeUserId: userId, activeUserDetail}: Pick<MineProps, 'activeUserId' | 'activeUserDetail'>,
  {desc = '这个人看起来还没找到组织', barColor, ...look}: ClassListLook = {},
) =>
  openGroups('我的班级', userId, 'myClass', {
    component: ClassList,
    dataType: 'typedUserGroups',
    groupType: 'classSite',
    ...look,
    pageConfig: {
      location: ListViewLocations.MY_CLASS_GROUP_LIST,
      hideFooter: true,
      disableLoadMore: true,
      analPayload: {code: 40302, event: '我的班级-浏览班级'},
      empty: {emptyType: 'EMPTY_NO_CLASS', desc, showEmptyBtn: false},
      refreshDataDone: guideIfEmpty(isClassGuideShowed, hideClassGuide, '快找到并加入你的班级', 'GUIDANCE_CLASS'),
    },
    navConfig: {
      ...rightButtonProps(
        SearchBlack,
        '查找班级',
        () => {
          const {classNo, schoolCode} = activeUserDetail;
          open('SEARCH_CLASS', {userId, classNo, schoolCode});
        },
        {code: 40303, event: '我的班级-查找班级'},
      ),
      containerStyle: barColor && {backgroundColor: barColor},
    },
  });

export const openColumnCreation = () => open('CREATE_GROUP_VIEW', {navTitle: '创建新的专栏', siteType: 'interest'});

export const openColumns = ({activeUserId}: Viewer, rightImage = ColumnAdd) =>
  openGroups('我的专栏', activeUserId, 'mineColumn', {
    dataType: 'typedUserGroups',
    groupType: 'interest',
    pageConfig: {
      location: ListViewLocations.MY_CLASS_GROUP_LIST,
      hideFooter: true,
      analPayload: {code: 30402, event: '我的专栏-浏览专栏'},
      empty: {emptyType: 'EMPTY_CONTRIBUTE', desc: '还未创建专栏或成为专栏编辑'},
      refreshDataDone: guideIfEmpty(
        isColumnGuideShowed,
        hideColumnGuide,
        '创建属于你的专栏，整理优秀作品',
        'GUIDANCE_COLUMN_ADD',
      ),
    },
    navConfig: rightButtonProps(rightImage, '创建专栏', openColumnCreation, {code: 30403, event: '我的专栏-创建专栏'}),
  });

export const openActivities = ({activeUserId}: MineProps) =>
  openGroups('我参加的活动', activeUserId, 'userDetail', {
    dataType: 'userActivities',
    pageConfig: {
      location: ListViewLocations.ACTIVITY_CELL,
      empty: {
        emptyType: 'DEFAULT_NO_CONTENT',
        desc: '还未参加任何活动练笔 ',
        showEmptyBtn: true,
        emptyBtnText: '去活动广场看看吧',
        emptyBtnClick: openActivitySquare,
      },
    },
  });

/** Shows users who haven't set their school how to do so. */
export const openMissingSchoolHint = () =>
  openList({
    title: '我的学校',
    Container: GroupListContainer,
    listConfig: {
      disableFetchDatas: true,
      pageConfig: {
        empty: {
          emptyType: 'EMPTY_NO_SCHOOL',
          desc: '你还没有设置当前所在学校哦\n快去完善个人学校信息吧',
          showEmptyBtn: true,
          emptyBtnText: '去设置',
          // replaces this page, whose text is wrong once the user has set his school
          emptyBtnClick: () => open('EDIT_PROFILE_VIEW', {type: 'replace'}),
        },
      },
    },
  });
