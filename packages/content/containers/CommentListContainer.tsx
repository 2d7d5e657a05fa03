import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import type {ParamsOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import {activeUserId} from '@/packages/user/selectors/session';
import * as ContentActions from '../actions';
import {getMixedComments} from '../model/comment/selectors';
import {commentPermissions} from './commentPage';

type ListParams = ParamsOf<'wexaFetchMixedCommentsByParent'>;

export interface CommentListProps {
  parentInfo: ListParams['parentInfo'];
  isGroupAdmin?: boolean;
}

const mixedList = {
  props: (state, {parentInfo, isGroupAdmin}) => ({
    activeUserId: activeUserId(state),
    datas: getMixedComments(state, parentInfo.id),
    haveDeleteCommentPerm: commentPermissions(state, isGroupAdmin).haveDeleteCommentPerm,
  }),
  actions: ContentActions,
  methods: (dispatch, own) => ({
    fetchDatas: (params?: ActionParams<Partial<ListParams>>) =>
      dispatch(ContentActions.fetchMixedCommentsByParent({parentInfo: own().parentInfo, ...params})),
  }),
} satisfies ContainerSpec<CommentListProps>;

/** Provides comments with their first replies, for the website and the mini program. */
export const CommentListContainer = <View,>(own: CommentListProps & ContainerProps<View, typeof mixedList>) => (
  <Container spec={mixedList} {...own} />
);
