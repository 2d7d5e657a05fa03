import {memo} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {CompactArticle} from '@/app/cells/article/CompactArticle';
import {articleCounts} from '@/app/cells/parts/BottomStatusView';
import {PillButton} from '@/app/cells/parts/PillButton';
import {failureText} from '@/app/cells/runWithToast';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import type {TouchButtonHandle} from '@/app/components/TouchButton';
import {Categories} from '@/app/constants/AppConfigTables';
import {ACTIVITY, CLASS_SITE, isPlate, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open, popIfShowing, useScene} from '@/app/router';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {outcome} from '@/packages/common/outcome';
import type {ContributeSearchProvidedProps} from '@/packages/content/containers/ContributeSearchContainer';
import type {ContributionRow} from '@/packages/content/model/lists/feedList/selectors';

interface ContributeArticleCellProps extends Pick<ContributeSearchProvidedProps, 'activeUserId' | 'contributeFeed'> {
  feed: ContributionRow['feed'] & {statusId?: string};
  applyStatus?: string;
  groupId: string;
  groupType?: GroupSubType;
  isGroupAdmin?: boolean;
  canAutoContribute?: boolean;
  showAlertType?: string;
}

export const contributeLabel = (groupType?: string) => (groupType === CLASS_SITE ? '同步' : '投稿');

/** Columns and activities refuse announcements of activities, and articles whose text was deleted (`active` 2). */
const isUnfit = ({feed, groupType}: ContributeArticleCellProps) =>
  (groupType === ACTIVITY || groupType === SPECIAL_COLUMN) &&
  (feed.category === Categories.ACTIVITY || feed.active === 2);

/** Notices need the consent of the group's managers, even where other articles don't. */
const isNotice = ({feed}: Pick<ContributeArticleCellProps, 'feed'>) => feed.category === Categories.NOTICE;

/** Activities and the user's own class accept articles without review, except notices in a class. */
const isReviewed = (cell: ContributeArticleCellProps) =>
  cell.groupType !== ACTIVITY && (cell.groupType !== CLASS_SITE || isNotice(cell));

function showFailure(error: any, word: string) {
  // `error` is a regular response with a code other than 0, which `outcome` also reports as a failure: show no toast
  if (error?.code && typeof error.msg === 'string') return;
  showToast({text: failureText(error, `${word}失败`)});
}

function showSuccess(cell: ContributeArticleCellProps, sceneId: string) {
  const {groupType, isGroupAdmin, canAutoContribute, showAlertType} = cell;
  const word = contributeLabel(groupType);
  if (isGroupAdmin || (!isNotice(cell) && (canAutoContribute || groupType === CLASS_SITE))) {
    return showToast({text: `${word}成功`, type: 'success'});
  }
  if (showAlertType === 'activitySite' && popIfShowing(sceneId)) {
    return showGuidance({
      title: '投稿成功',
      guidanceText: '活动结束后将在该页面更新结果公示\n请耐心等待哦',
      nextText: '确认',
      imageType: 'GUIDANCE_ACTIVITY',
      guidanceType: 'showActivity',
    });
  }
  const waiting = isPlate(groupType) ? '投稿成功,待版主审核' : `${word}申请成功，请耐心等待审核`;
  showToast({text: isReviewed(cell) ? waiting : `${word}成功`, type: 'success'});
}

async function contribute(cell: ContributeArticleCellProps, button: TouchButtonHandle, sceneId: string) {
  const {feed, activeUserId, groupId, groupType, canAutoContribute} = cell;
  if (!activeUserId) return open('LOGIN_VIEW');
  if (isUnfit(cell)) return showToast({text: '文章类型不符合投稿要求'});
  const article = {feedId: feed.id ?? '', ...(feed.statusId && {statusId: feed.statusId})};
  button.handleLoading(true, {color: Colors.mainColor});
  const answer = await outcome(cell.contributeFeed, {
    ...article,
    currentUserId: activeUserId,
    groupId,
    groupType,
    isAutoContribute: canAutoContribute,
  });
  button.handleLoading(false);
  if (answer.ok) showSuccess(cell, sceneId);
  else showFailure(answer.error, contributeLabel(groupType));
}

export const ContributeArticleCell = memo((cell: ContributeArticleCellProps) => {
  const {feed, applyStatus, groupType, activeUserId} = cell;
  const {id} = useScene();
  const isDone = applyStatus === 'approved' || applyStatus === 'approving';
  const isWaiting = applyStatus === 'approving' && isReviewed(cell);
  const word = contributeLabel(groupType);
  return (
    <CompactArticle
      cell={{feed, activeUserId, creator: feed.creator}}
      pubTime={feed.pubTime}
      counts={{...articleCounts(feed), commentCount: feed.commentCount}}
      divider="indented"
      aside={
        <View style={styles.state}>
          <PillButton
            text={isDone ? `已${word}` : word}
            isDone={isDone}
            onPress={button => contribute(cell, button, id)}
          />
          {isWaiting && <Text style={styles.waiting}>审核中</Text>}
        </View>
      }
    />
  );
});

const styles = StyleSheet.create({
  state: {alignItems: 'center', gap: 6},
  waiting: {fontSize: Sizes.font12, lineHeight: 16, color: Colors.text75},
});
