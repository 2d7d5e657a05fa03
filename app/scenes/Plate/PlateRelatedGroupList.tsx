import {useEffect} from 'react';
import {atLeastZero, GroupRow, type GroupRowFields} from '@/app/cells/groups/GroupRow';
import {PillButton} from '@/app/cells/parts/PillButton';
import {runWithToast} from '@/app/cells/runWithToast';
import {Divider, RightDivider} from '@/app/components/Divider';
import {EmptyView} from '@/app/components/lists/EmptyView';
import {PagedList} from '@/app/components/lists/PagedList';
import {useLocalPagination} from '@/app/components/lists/useLocalPagination';
import type {TouchButtonHandle} from '@/app/components/TouchButton';
import {useSinglePress} from '@/app/components/useSinglePress';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {hideKeyboard} from '@/app/platform/keyboard';
import {searchService, searchTypes} from '@/app/services/searchService';
import type {FoundGroup} from '@/packages/common/contract/groupShapes';
import {outcome} from '@/packages/common/outcome';
import type {GroupListProvidedProps} from '@/packages/content/containers/GroupListContainer';

interface PlateRelatedGroupListProps extends GroupListProvidedProps {
  searchKey: string;
  groupId?: string;
  userId?: string;
  /** The ids of the columns that the plate recommends. */
  recGroupIds?: readonly string[];
}

type Column = GroupRowFields & Partial<FoundGroup>;

const PAGE_SIZE = 10;

/**
 * The columns found by a search, or else the plate's own columns. Each has a button to recommend it or to withdraw the
 * recommendation.
 */
export function PlateRelatedGroupList(props: PlateRelatedGroupListProps) {
  const {searchKey, groupId = '', recGroupIds = [], fetchRelatedGroupsForPlate} = props;
  const related = (props.groups ?? []) as readonly Column[];
  const pages = useLocalPagination<Column>({
    async fetchPage(pageIndex) {
      if (searchKey) {
        return searchService({searchKey, pageIndex, pageSize: PAGE_SIZE, searchType: searchTypes.searchColumns});
      }
      const answer = await outcome(fetchRelatedGroupsForPlate, {groupId, groupType: SPECIAL_COLUMN});
      if (!answer.ok) throw answer;
      return [];
    },
  });
  useEffect(() => {
    if (searchKey) hideKeyboard();
  }, [searchKey]);

  // until a search has succeeded, the plate's own columns must not show as its result
  const lacksResult = Boolean(searchKey) && (pages.isLoading || pages.hasFailed);
  const rows = pages.rows.length || lacksResult ? pages.rows : related;
  // if the first page fails while stored columns are shown, the end of the list offers to load it again
  const retry = pages.hasFailed && {hasMore: true, hasMoreFailed: true, loadMore: pages.refresh};
  return (
    <PagedList<Column>
      pages={{...pages, rows, ...retry}}
      manuallyLoadMore={pages.hasFailed}
      disableRefreshControl
      empty={<EmptyView containerStyle={{flexGrow: 1}} />}
      keyboardShouldPersistTaps="handled"
      keyExtractor={(column, index) => column.id ?? String(index)}
      renderItem={({item, index}) => (
        <ColumnRow
          {...props}
          column={item}
          isRecommended={recGroupIds.includes(item.id ?? '')}
          isLast={index === rows.length - 1}
        />
      )}
    />
  );
}

interface ColumnRowProps extends PlateRelatedGroupListProps {
  column: Column;
  isRecommended: boolean;
  isLast: boolean;
}

function ColumnRow({column, isRecommended, isLast, groupId = '', userId = '', ...props}: ColumnRowProps) {
  const {id = '', articleCnt, followerCount, followCnt} = column;

  async function add(button: TouchButtonHandle) {
    button.handleLoading(true);
    const params = {
      groupId,
      abstUser: userId,
      recGroupInfo: {groupType: SPECIAL_COLUMN, groupId: id} as const,
      // a column from a search (without `creator`) isn't in the store yet, so the action needs its data
      targetGroup: 'creator' in column ? undefined : column,
    };
    const isAdded = await runWithToast(props.recGroupIntoThisGroup, params, {success: '推荐成功', failure: '推荐失败'});
    button.handleLoading(false);
    return isAdded;
  }

  async function remove(button: TouchButtonHandle) {
    button.handleLoading(true);
    const {ok} = await outcome(props.unrecGroupByGroupId, {recGroupId: id, groupId});
    button.handleLoading(false);
    return ok;
  }
  const press = useSinglePress(isRecommended ? remove : add);

  return (
    <>
      <GroupRow
        group={column}
        hasPlaceholder
        counts={`${atLeastZero(articleCnt)}篇文章  ·  ${atLeastZero(followerCount ?? followCnt)}人关注 `}
        hasNoDivider
        right={<PillButton isQuiet={isRecommended} text={isRecommended ? '已添加' : '添加'} onPress={press} />}
      />
      {isLast ? <Divider /> : <RightDivider />}
    </>
  );
}
