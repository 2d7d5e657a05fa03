import {type Ref, useRef} from 'react';
import {StyleSheet} from 'react-native';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf, PageContentHandle} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {useHandle} from '@/app/components/useHandle';
import {ListViewLocations} from '@/app/constants/listLocations';
import {osName} from '@/app/platform/os';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {getOwnValue} from '@/packages/common/getOwnValue';
import {ContentFlowContainer} from '@/packages/content/containers/ContentFlowContainer';
import {RecommendListContainer} from '@/packages/content/containers/RecommendListContainer';
import {type GroupPageProps, type GroupTabHandle, isManagerOf} from '../groupPage';

export const GroupFeedListTypes = {ESSENCE: 'essence', NEW_REPLY: 'newReply', NEW_RELEASE: 'newRelease'} as const;
type ListType = (typeof GroupFeedListTypes)[keyof typeof GroupFeedListTypes];

interface GroupFeedListProps extends GroupPageProps {
  listType: ListType;
  /** Despite its name, true only for a column that isn't recognized. Its articles show in large rows. */
  recognized?: boolean;
  getRef?: Ref<GroupTabHandle>;
}

const sources: Record<GroupSubType, string> = {
  plate: 'plateDetail',
  interest: 'columnDetail',
  classSite: 'classSiteDetail',
  campus: 'schoolDetail',
  activity: '',
  event: '',
};

/** Tells analytics from which list a reader opened an article. */
export function groupListAttribution(listType: ListType, groupType = '', groupId = '') {
  const source = getOwnValue(sources, groupType) ?? '';
  const subSources = {
    essence: groupType === 'campus' ? 'recommend' : '',
    newReply: groupType === 'plate' ? '' : 'lastUpdated',
    newRelease: 'lastPublished',
  };
  return {source, subSource: source && subSources[listType], objectId: groupId};
}

const FORMS = {
  essence: {
    type: 'GROUP_RECOMMENDATION',
    desc: '暂时没有优秀的作品',
  },
  newReply: {type: 'GROUP_LAST_UPDATED_FEED', desc: '这里好空虚 编辑也不投个稿'},
  newRelease: {type: 'GROUP_ORIGINAL', desc: '这里好空虚 编辑也不投个稿'},
} as const;

const operations = passThrough(
  'contributionIntoRecommendation',
  'deleteContributions',
  'fetchRecommendDatas',
  'deleteContributionByFeedId',
  'checkFeedIsRecommendedIntoGroup',
);
const passed = passThrough('group', 'type', 'groupId', 'from', 'isGroupAdmin');
type Passed = 'group' | 'from';

const PINNING = ['置顶文章', '取消置顶', '推荐文章', '取消推荐', '移除该文章', '取消'];
const PLAIN = ['删除该文章', '取消'];

/** A group's articles in one order. The list doesn't scroll: `GroupFrame` scrolls it and requests further pages. */
export function GroupFeedList({listType, recognized, getRef, ...page}: GroupFeedListProps) {
  const {site, groupId, groupType = '', activeUserId, isGroupAdmin, isGroupEditor} = page;
  const content = useRef<PageContentHandle>(null);
  const list = useRef<RefreshListViewHandle>(null);
  useHandle(getRef, {
    refreshDatas: () => content.current?.refreshDatas(),
    onLoadMoreDatas: () => list.current?.onLoadMoreDatas(),
  });
  if (!site.abstUser) return null;
  const canPin = getOwnValue(sources, groupType) && groupType !== 'campus';

  const isEssence = listType === 'essence';
  const {type, desc} = FORMS[listType];
  const isLarge = recognized && listType === 'newRelease';
  const given = {
    ref: content,
    getListRef: (handle: RefreshListViewHandle | null) => {
      list.current = handle;
    },
    group: site,
    groupId: site.id,
    isGroupAdmin: isManagerOf(page) || isGroupEditor,
    from: groupListAttribution(listType, groupType, groupId),
    scrollEnabled: false,
    manuallyLoadMore: true,
  };
  const rows = {
    listPropName: 'datas',
    hideSeperator: true,
    disableRefreshControl: true,
    activeUserId,
    showCommentTime: listType === 'newReply',
    location: isLarge ? ListViewLocations.GROUP_PERSON_ARTICLE : ListViewLocations.GROUP_DETAIL_ESSENCE,
    empty: {emptyType: 'EMPTY_CONTRIBUTE', desc, containerStyle: styles.empty},
    loadingStyle: listType === 'newRelease' ? styles.tall : styles.loading,
    actionSheetOptions: isGroupAdmin && !isEssence ? (canPin ? PINNING : PLAIN) : undefined,
  } as const;
  if (isEssence) {
    return (
      <RecommendListContainer
        key={type}
        {...given}
        component={PageContent<ListPropsOf<typeof RecommendListContainer, Passed | 'showRecommendMsg'>>}
        type="GROUP_RECOMMENDATION"
        showRecommendMsg
        pageConfig={{
          ...rows,
          listCellOpers: operations,
          listCellProps: {...passed, showRecommendMsg: 'showRecommendMsg'},
        }}
      />
    );
  }
  return (
    <ContentFlowContainer
      key={type}
      {...given}
      component={PageContent<ListPropsOf<typeof ContentFlowContainer, Passed>>}
      type={FORMS[listType].type}
      needMergeStickDatas
      platform={osName}
      pageConfig={{
        ...rows,
        listCellOpers: {...operations, ...passThrough('stickFeed', 'unStickFeed')},
        listCellProps: passed,
      }}
    />
  );
}

const styles = StyleSheet.create({
  loading: {height: 200},
  tall: {height: 500},
  empty: {paddingTop: 40, paddingBottom: 60},
});
