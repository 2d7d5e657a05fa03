import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {havePostActivityIntoAllPagePerm} from '@/packages/user/selectors/permissions';
import {activeUserId, getUserPermissions} from '@/packages/user/selectors/session';
import * as ContentActions from '../actions';
import {userDetailOf, userInfoOf} from '../model/feed/views';
import {getUserClassGroups} from '../model/group/selectors/groups';

const publishPage = {
  props: state => {
    const userId = activeUserId(state);
    const info = userId ? userInfoOf(state, userId) : undefined;
    return {
      classSites: getUserClassGroups(state, userId),
      activeUserId: userId,
      activeUserInfo: info,
      activeUserDetailInfo: userDetailOf(state, userId),
      nickname: info?.nickname ?? '',
      avatar: info?.avatar ?? '',
      havePostActivityIntoAllPagePerm: havePostActivityIntoAllPagePerm(getUserPermissions(state, userId)),
    };
  },
  actions: ContentActions,
} satisfies ContainerSpec;
export type PublishProvidedProps = ProvidedProps<typeof publishPage>;

/** Provides the current user and his classes, for the pages on which articles are written and submitted to groups. */
export const PublishContainer = <View,>(own: ContainerProps<View, typeof publishPage>) => (
  <Container spec={publishPage} {...own} />
);
