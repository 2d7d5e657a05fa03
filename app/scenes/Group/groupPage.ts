import type {Attribution} from '@/app/constants/attribution';
import {getAutoContributionPlateIds} from '@/app/services/config';
import {hideClassInviteGuide, hideColumnArticleGuide, hidePlateArticleGuide} from '@/app/services/guide/guideActions';
import {
  isColumnArticleGuideShowed,
  isPlateArticleGuideShowed,
  isShowClassInviteGuide,
} from '@/app/services/guide/guideSelectors';
import type {BoundActions, InjectedViewProps} from '@/packages/common/Container';
import {fetchGroupStickFeeds} from '@/packages/content/actions/contentLists';
import type {GroupProvidedProps} from '@/packages/content/containers/GroupContainer';
import {getCurrentUserEditRole} from '../Daily/data/dailySelectors';

export interface GroupSceneProps {
  groupId: string;
  /** "interest" for a column, else "classSite", "plate", "campus", "activity". */
  groupType?: string;
  /** "find" if the page was opened from the find page. */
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

/** Props of a group's page, which passes all of them on to its blocks. */
export type GroupPageProps = GroupSceneProps &
  Pick<GroupProvidedProps, 'site'> &
  Omit<GroupProvidedProps, keyof typeof injectedProps> &
  InjectedViewProps<typeof injectedProps> &
  BoundActions<typeof injectedActions>;

/** Lets the page reload the active list and load its next page. */
export interface GroupTabHandle {
  refreshDatas?: () => unknown;
  onLoadMoreDatas?: () => void;
}

/** Whether the viewer manages the group, which system administrators always do. */
export const isManagerOf = ({isSysAdmin, isGroupOwner, isGroupAdmin}: GroupPageProps) =>
  isSysAdmin || isGroupOwner || isGroupAdmin;
