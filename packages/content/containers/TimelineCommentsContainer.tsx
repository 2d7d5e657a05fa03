import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {haveDeleteCommentPerm} from '@/packages/user/selectors/permissions';
import {activeUserId, activeUserInfo, getUserPermissions} from '@/packages/user/selectors/session';
import {deleteTimelineComment, fetchTimelineComments, postTimelineComment} from '../actions/timelines';
import {getTimelineComments} from '../model/timeline/selectors';

export interface TimelineCommentsProps {
  statusId: string;
}

const timelineComments = {
  props: (state, {statusId}) => ({
    datas: getTimelineComments(state, statusId),
    activeUserId: activeUserId(state),
    activeUserInfo: plain<UserInfoFields>(activeUserInfo(state)),
    haveDeleteCommentPerm: haveDeleteCommentPerm(getUserPermissions(state, activeUserId(state))),
  }),
  injectedProps: 'none',
  injectedActions: 'last',
  actions: {postTimelineComment, deleteTimelineComment, fetchDatas: fetchTimelineComments},
} satisfies ContainerSpec<TimelineCommentsProps>;

export const TimelineCommentsContainer = <View,>(
  own: TimelineCommentsProps & ContainerProps<View, typeof timelineComments>,
) => <Container spec={timelineComments} {...own} />;
