import {Container, type ContainerSpec, type GivenBy, type Injecting, type Shows} from '@/packages/common/Container';
import {fetchUserInfo, fetchUserPermissions} from '@/packages/user/actions/users';
import {haveChangeArticleTypePerm} from '@/packages/user/selectors/permissions';
import {activeUserId, getUserPermissions, type Memo} from '@/packages/user/selectors/session';
import * as ContentActions from '../actions';
import {feedDetailById, getUserFeedReviewDetail} from '../model/feed/selectors';
import {getPassPropValue} from '../model/utils/contentUtils';
import {feedSurroundings} from './feedSurroundings';
import {injectedPropsOf} from './injected';

export interface FeedProps {
  /** Also as a navigation parameter, like the next. */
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
      ...feedSurroundings(state, memo, feedId, detail.isCreator),
      haveChangeArticleTypePerm: haveChangeArticleTypePerm(getUserPermissions(state, activeUser)),
    };
  },
  injectedProps: 'none',
  actions: {...ContentActions, fetchUserPermissions, fetchUserInfo},
} satisfies ContainerSpec<FeedProps & Injecting, Memo>;
export type FeedGiven = GivenBy<typeof feed>;

/** The pages around one article: its versions, stars and places in groups. */
export const FeedContainer = <View,>(own: FeedProps & Shows<View, typeof feed>) => <Container spec={feed} {...own} />;
