import {memo} from 'react';
import {showToast} from '@/app/components/overlays/Toast';
import {CLASS_SITE} from '@/app/constants/GroupTypes';
import {osName} from '@/app/platform/os';
import {popIfShowing} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import {ArticleCard} from './ArticleCard';
import type {ArticleSheetActions} from './ArticleFrame';
import {authorInGroup, type GroupArticle, openRecommendFormIfAllowed, removeFromGroup, timeOf} from './groupArticles';

const LIST = 'GROUP_RECOMMENDATION';

/**
 * Reloads the recommendations after a second, because the backend doesn't list a new one at once. Then closes the scene
 * `form`, if given.
 */
function reloadLater({operations, passedProps}: GroupArticle, form?: string) {
  const {id: groupId = ''} = passedProps?.group ?? {};
  setTimeout(async () => {
    const params = {type: LIST, groupId, dataKey: `${LIST}_${groupId}`} as const;
    if (operations?.fetchRecommendDatas) await outcome(operations.fetchRecommendDatas, params);
    if (form) popIfShowing(form);
  }, 1000);
}

export async function recommend(row: GroupArticle) {
  const {feed, operations, passedProps} = row;
  const group = passedProps?.group;
  const fetchRecommendsWhenPostSucceed = (_message: unknown, sceneId: string) => reloadLater(row, sceneId);
  if (group?.subType !== CLASS_SITE) return openRecommendFormIfAllowed(row, {fetchRecommendsWhenPostSucceed});
  if (!operations?.contributionIntoRecommendation) return;
  // `onSuccess` is also called if the article was already recommended, but `outcome` counts that as a failure
  let hasSucceeded = false;
  await outcome(operations.contributionIntoRecommendation, {
    platform: osName,
    feedId: feed?.id ?? '',
    groupId: group.id ?? '',
    group,
    abstUser: group.abstUser,
    onSuccess: () => {
      hasSucceeded = true;
    },
  });
  if (!hasSucceeded) return;
  showToast({text: '推荐成功', type: 'success'});
  reloadLater(row);
}

const remove = (row: GroupArticle) => removeFromGroup(row, '确定删除该文章吗?', '删除');

export const GroupArticleCard = ({
  row,
  sheet,
  titleLines,
}: {
  row: GroupArticle;
  sheet: ArticleSheetActions;
  titleLines?: number;
}) => (
  <ArticleCard
    cell={{...row, creator: authorInGroup(row)}}
    pubTime={timeOf(row)}
    sheet={sheet}
    titleLines={titleLines}
    abstractLines={3}
    divider="between"
  />
);

const fullSheet = {0: recommend, 1: remove};

/** For lists of a group's newest articles and newest replies. No page shows them yet. */
export const GroupDetailArticleCell = memo((row: GroupArticle) => (
  <GroupArticleCard row={row} sheet={fullSheet} titleLines={0} />
));
export default GroupDetailArticleCell;
