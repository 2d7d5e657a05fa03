import {byName} from '@/app/components/lists/byName';
import {openList} from '@/app/components/lists/generalList';
import type {Handed, ListOf, PageConfig} from '@/app/components/lists/pageConfig';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import type {GuidanceParams} from '@/app/components/overlays/guidance/types';
import {ListViewLocations} from '@/app/constants/listLocations';
import {ColumnAdd, SearchBlack} from '@/app/img';
import {open} from '@/app/router';
import {hideClassGuide, hideColumnGuide} from '@/app/services/guide/guideActions';
import {isClassGuideShowed, isColumnGuideShowed} from '@/app/services/guide/guideSelectors';
import type {Injected, Injecting} from '@/packages/common/Container';
import {FeedListContainer, type FeedListProps} from '@/packages/content/containers/FeedListContainer';
import {GroupListContainer} from '@/packages/content/containers/GroupListContainer';
import {TimelineContainer} from '@/packages/content/containers/TimelineContainer';
import {ClassList} from './ClassList';
import type {MineProps} from './mineProps';

type Guide = Pick<GuidanceParams, 'guidanceText' | 'imageType'>;
type Viewer = Pick<MineProps, 'activeUserId'>;

/** Where the articles and groups that are opened there are said to come from. */
const from = (source: string, subSource: string, {activeUserId: objectId}: Viewer) => ({
  from: {source, subSource, objectId},
});

export type MineArticles = ListOf<typeof FeedListContainer, 'from'>;
type ArticleList = PageConfig<MineArticles>;

/** A page of articles: which cell draws them, what it says without any, and what can be done with one. */
const articles = (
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
  actionSheetOptions,
});

const articleList =
  (title: string, dataType: FeedListProps['dataType'], subSource: string, pageConfig: ArticleList) =>
  (props: MineProps) =>
    openList<typeof FeedListContainer, Handed<'from'>>({
      title,
      Container: FeedListContainer,
      listConfig: {
        userId: props.activeUserId,
        dataType,
        ...from('mine', subSource, props),
        pageConfig: {...pageConfig, listCellProps: {from: 'from'}},
      },
    });

const publicArticles = articles('MY_PUBLIC_ARTICLE', '还未发布任何作品', byName('deleteFeed'), ['删除文章', '取消']);

export const openPublicArticles = articleList('公开文章', 'userFeed', 'public', publicArticles);

/** From the number of this month's articles; visits from there aren't counted for the mine tab. */
export const openCountedArticles = (props: MineProps) =>
  openList<typeof FeedListContainer, Handed<'from'>>({
    title: '公开文章',
    Container: FeedListContainer,
    listConfig: {userId: props.activeUserId, dataType: 'userFeed', pageConfig: publicArticles},
  });

/** The lists of what isn't public, by their names. */
export const HIDDEN = {私密文章: 'privacyFeed', 我的作业: 'homeworkFeed'} as const;

export const hiddenArticles = (desc: string, actionSheetOptions?: string[]) =>
  articles('MY_PRIVACY_ARTICLE', desc, byName('deleteFeed', 'destroyFeed'), actionSheetOptions);

const hiddenList = (title: keyof typeof HIDDEN, subSource: string, pageConfig: ArticleList) =>
  articleList(title, HIDDEN[title], subSource, pageConfig);

export const openPrivateArticles = hiddenList(
  '私密文章',
  'privacy',
  hiddenArticles('还没有自己的小秘密', ['公开发布', '删除文章', '取消']),
);

export const openHomework = hiddenList('我的作业', 'homework', hiddenArticles('快来提交你的作业吧'));

export const openCollection = articleList(
  '我的收藏',
  'favFeed',
  'fav',
  articles('MY_COLLECTED_ARTICLES', '收藏作品，闲暇时看看', byName('deleteFeedFav'), ['取消收藏', '取消']),
);

export const openDrafts = (props: MineProps) =>
  openList<typeof FeedListContainer, Handed<'from'>>({
    title: '我的草稿',
    Container: FeedListContainer,
    listConfig: {
      userId: props.activeUserId,
      dataType: 'feedDraft',
      pageConfig: articles('DRAFT_BOX', '空空如也', byName('deleteDraft', 'resolveConflictDraft'), [
        '删除草稿',
        '取消',
      ]),
    },
  });

export const openMoments = (props: MineProps) =>
  openList<typeof TimelineContainer, Handed<'from' | 'parent' | 'hideTimelineGuide'>>({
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
        listCellProps: {parent: 'parent', userId: 'userId', hideTimelineGuide: 'hideTimelineGuide', from: 'from'},
        // forwarding and reporting have pages of their own
        listCellOpers: byName('likeTimeline', 'unlikeTimeline', 'deleteTimeline'),
      },
    },
  });

/** Once, and only to those who have none. */
function guideWithout(rows: {length?: number} | undefined, isShowed: boolean, hide: () => void, guide: Guide) {
  if (Number(rows?.length) > 0 || isShowed) return;
  hide();
  showGuidance({...guide, nextText: '我知道了'});
}

const classGuide = {injectedProps: {isClassGuideShowed}, injectedActions: {hideClassGuide}};
const columnGuide = {injectedProps: {isColumnGuideShowed}, injectedActions: {hideColumnGuide}};

/** What the list gets of these beside its rows: the flag is that of the moment. */
type Guided<G extends Required<Injecting>> = Handed<'from'> & Injected<G['injectedProps'], G['injectedActions']>;

interface ClassListLook {
  from?: object;
  desc?: string;
  barColor?: string;
}

export const openClasses = (props: Pick<MineProps, 'activeUserId' | 'activeUserDetail'>, look: ClassListLook = {}) =>
  openList<typeof GroupListContainer, Guided<typeof classGuide>>({
    title: '我的班级',
    Container: GroupListContainer,
    listConfig: {
      userId: props.activeUserId,
      component: ClassList,
      dataType: 'typedUserGroups',
      groupType: 'classSite',
      ...from('myClass', '', props),
      ...(look.from && {from: look.from}),
      ...classGuide,
      pageConfig: {
        listPropName: 'groups',
        location: ListViewLocations.MY_CLASS_GROUP_LIST,
        hideSeperator: true,
        hideFooter: true,
        disableLoadMore: true,
        analPayload: {code: 40302, event: '我的班级-浏览班级'},
        empty: {emptyType: 'EMPTY_NO_CLASS', desc: look.desc ?? '这个人看起来还没找到组织', showEmptyBtn: false},
        listCellProps: {from: 'from'},
        refreshDataDone: (rows, {props: {isClassGuideShowed, hideClassGuide}}) =>
          guideWithout(rows, isClassGuideShowed, hideClassGuide, {
            guidanceText: '快找到并加入你的班级',
            imageType: 'GUIDANCE_CLASS',
          }),
      },
      navConfig: {
        containerStyle: look.barColor && {backgroundColor: look.barColor},
        showRightImage: true,
        rightImage: SearchBlack,
        rightLabel: '查找班级',
        rightAnalPayload: {code: 40303, event: '我的班级-查找班级'},
        rightClickEvent() {
          const {classNo, schoolCode} = props.activeUserDetail;
          open('SEARCH_CLASS', {userId: props.activeUserId, classNo, schoolCode});
        },
        clickWidth: 80,
      },
    },
  });

export const openColumns = (props: Viewer, rightImage = ColumnAdd) =>
  openList<typeof GroupListContainer, Guided<typeof columnGuide>>({
    title: '我的专栏',
    Container: GroupListContainer,
    listConfig: {
      userId: props.activeUserId,
      dataType: 'typedUserGroups',
      groupType: 'interest',
      ...from('mineColumn', '', props),
      ...columnGuide,
      pageConfig: {
        listPropName: 'groups',
        location: ListViewLocations.MY_CLASS_GROUP_LIST,
        hideSeperator: true,
        hideFooter: true,
        analPayload: {code: 30402, event: '我的专栏-浏览专栏'},
        empty: {emptyType: 'EMPTY_CONTRIBUTE', desc: '还未创建专栏或成为专栏编辑'},
        listCellProps: {from: 'from'},
        refreshDataDone: (rows, {props: {isColumnGuideShowed, hideColumnGuide}}) =>
          guideWithout(rows, isColumnGuideShowed, hideColumnGuide, {
            guidanceText: '创建属于你的专栏，整理优秀作品',
            imageType: 'GUIDANCE_COLUMN_ADD',
          }),
      },
      navConfig: {
        showRightImage: true,
        rightImage,
        rightLabel: '创建专栏',
        rightAnalPayload: {code: 30403, event: '我的专栏-创建专栏'},
        rightClickEvent: () => open('CREATE_GROUP_VIEW', {navTitle: '创建新的专栏', siteType: 'interest'}),
        clickWidth: 80,
      },
    },
  });

export const openActivities = (props: MineProps) =>
  openList<typeof GroupListContainer, Handed<'from'>>({
    title: '我参加的活动',
    Container: GroupListContainer,
    listConfig: {
      userId: props.activeUserId,
      dataType: 'userActivities',
      ...from('userDetail', '', props),
      pageConfig: {
        listPropName: 'groups',
        location: ListViewLocations.ACTIVITY_CELL,
        hideSeperator: true,
        empty: {
          emptyType: 'DEFAULT_NO_CONTENT',
          desc: '还未参加任何活动练笔 ',
          showEmptyBtn: true,
          emptyBtnText: '去活动广场看看吧',
          emptyBtnClick: () =>
            open('ACTIVITY_SPECIAL_BANNER', {title: '活动广场', groupType: 'activity', dataType: 'activityList'}),
        },
        listCellProps: {from: 'from'},
      },
    },
  });

/** For those who haven't said where they go to school. */
export const openNoSchool = () =>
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
          // by the time he is back it wouldn't be true any more
          emptyBtnClick: () => open('EDIT_PROFILE_VIEW', {type: 'replace'}),
        },
      },
    },
  });
