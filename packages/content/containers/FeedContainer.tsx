import {
  Container,
  type ContainerProps,
  type ContainerSpec,
  type InjectionProps,
  type ProvidedProps,
} from '@/packages/common/Container';
import {fetchUserInfo, fetchUserPermissions} from '@/packages/user/actions/users';
import {haveChangeArticleTypePerm} from '@/packages/user/selectors/permissions';
import {activeUserId, getUserPermissions, type Memo} from '@/packages/user/selectors/session';
import * as ContentActions from '../actions';
import {feedDetailById, getUserFeedReviewDetail} from '../model/feed/selectors';
import {getPassPropValue} from '../model/utils/contentUtils';
import {giftsAndPermissions} from './giftsAndPermissions';
import {injectedPropsOf} from './injected';

export interface FeedProps {
  /** `feedId` and `platform` may also be passed in the navigation parameters (`params`). */
  feedId?: string;
  platform?: string;
}

const feed = {
  memo: () => new Map(),
  props: (state, own, memo) => {
    const feedId: string = getPassPropValue(own, 'feedId') ?? '';
    const activeUser = activeUserId(state);
    const detail = feedDetailById(state, feedId, getPassPropValue(own, 'platform') || 'web');
    return {
      ...detail,
      ...getUserFeedReviewDetail(state, feedId, activeUser),
      ...injectedPropsOf(state, own),
      activeUser,
      ...giftsAndPermissions(state, memo, feedId, detail.isCreator),
      haveChangeArticleTypePerm: haveChangeArticleTypePerm(getUserPermissions(state, activeUser)),
    };
  },
  injectedProps: 'none',
  actions: {...ContentActions, fetchUserPermissions, fetchUserInfo},
} satisfies ContainerSpec<FeedProps & InjectionProps, Memo>;
export type FeedProvidedProps = ProvidedProps<typeof feed>;

/** Provides an article, for the pages about its versions, its ratings and the groups that it was contributed to. */
export const FeedContainer = <View,>(own: FeedProps & ContainerProps<View, typeof feed>) => (
  <Container spec={feed} {...own} />
);
