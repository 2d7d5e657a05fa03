import {type Ref, useRef} from 'react';
import {StyleSheet} from 'react-native';
import {byName} from '@/app/components/lists/byName';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListOf, PageContentHandle} from '@/app/components/lists/pageConfig';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {useHandle} from '@/app/components/useHandle';
import {ListViewLocations} from '@/app/constants/listLocations';
import {osName} from '@/app/platform/os';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {lookUp} from '@/packages/common/lookUp';
import {ContentFlowContainer} from '@/packages/content/containers/ContentFlowContainer';
import {RecommendListContainer} from '@/packages/content/containers/RecommendListContainer';
import {type GroupPageProps, type GroupTabHandle, isManagerOf} from '../groupPage';

export const GroupFeedListTypes = {ESSENCE: 'essence', NEW_REPLY: 'newReply', NEW_RELEASE: 'newRelease'} as const;
type ListType = (typeof GroupFeedListTypes)[keyof typeof GroupFeedListTypes];

interface GroupFeedListProps extends GroupPageProps {
  listType: ListType;
  /** Draws large rows, for a column that isn't recognized yet. */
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

/** Where a row of the list says that its reader came from. */
export function attributionOf(listType: ListType, groupType = '', groupId = '') {
  const source = lookUp(sources, groupType) ?? '';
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

const operations = byName(
  'contributionIntoRecommendation',
  'deleteContributions',
  'fetchRecommendDatas',
  'deleteContributionByFeedId',
  'checkFeedIsRecommendedIntoGroup',
);
const passed = byName('group', 'type', 'groupId', 'from', 'isGroupAdmin');
type Passed = 'group' | 'from';

const PINNING = ['置顶文章', '取消置顶', '推荐文章', '取消推荐', '移除该文章', '取消'];
const PLAIN = ['删除该文章', '取消'];

/** The articles of a group in one of its orders. It stands in the group's page, which scrolls and says when to go on. */
export function GroupFeedList({listType, recognized, getRef, ...page}: GroupFeedListProps) {
  const {site, groupId, groupType = '', activeUserId, isGroupAdmin, isGroupEditor} = page;
  const content = useRef<PageContentHandle>(null);
  const list = useRef<RefreshListViewHandle>(null);
  useHandle(getRef, {
    refreshDatas: () => content.current?.refreshDatas(),
    onLoadMoreDatas: () => list.current?.onLoadMoreDatas(),
  });
  if (!site.abstUser) return null;
  const canPin = lookUp(sources, groupType) && groupType !== 'campus';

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
    from: attributionOf(listType, groupType, groupId),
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
        component={PageContent<ListOf<typeof RecommendListContainer, Passed | 'showRecommendMsg'>>}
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
      component={PageContent<ListOf<typeof ContentFlowContainer, Passed>>}
      type={FORMS[listType].type}
      needMergeStickDatas
      platform={osName}
      pageConfig={{
        ...rows,
        listCellOpers: {...operations, ...byName('stickFeed', 'unStickFeed')},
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
