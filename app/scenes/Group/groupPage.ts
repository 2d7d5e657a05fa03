import type {Attribution} from '@/app/constants/attribution';
import {getAutoContributionPlateIds} from '@/app/services/config';
import {hideClassInviteGuide, hideColumnArticleGuide, hidePlateArticleGuide} from '@/app/services/guide/guideActions';
import {
  isColumnArticleGuideShowed,
  isPlateArticleGuideShowed,
  isShowClassInviteGuide,
} from '@/app/services/guide/guideSelectors';
import type {Bound, Injected} from '@/packages/common/Container';
import {fetchGroupStickFeeds} from '@/packages/content/actions/contentLists';
import type {GroupGiven} from '@/packages/content/containers/GroupContainer';
import {getCurrentUserEditRole} from '../Daily/data/dailySelectors';

export interface GroupSceneProps {
  groupId: string;
  /** "interest" for a column, else "classSite", "plate", "campus", "activity". */
  groupType?: string;
  /** "find" when it was opened from the find page. */
  comeFrom?: string;
  from?: Attribution | string;
}

export const injectedProps = {
  isPlateArticleGuideShowed,
  isColumnArticleGuideShowed,
  isShowClassInviteGuide,
  autoContributionPlateIds: getAutoContributionPlateIds,
  userEditRole: getCurrentUserEditRole,
};

export const injectedActions = {
  hideColumnArticleGuide,
  hidePlateArticleGuide,
  hideClassInviteGuide,
  fetchGroupStickFeeds,
};

/** What the page of a group gets, and hands on whole to its blocks. */
export type GroupPageProps = GroupSceneProps &
  Pick<GroupGiven, 'site'> &
  Omit<GroupGiven, keyof typeof injectedProps> &
  Injected<typeof injectedProps> &
  Bound<typeof injectedActions>;

/** What a page asks of the list that shows. */
export interface GroupTabHandle {
  refreshDatas?: () => unknown;
  onLoadMoreDatas?: () => void;
}

/** The people who look after it, system administrators among them. */
export const isManagerOf = ({isSysAdmin, isGroupOwner, isGroupAdmin}: GroupPageProps) =>
  isSysAdmin || isGroupOwner || isGroupAdmin;
