import {Container, type ContainerSpec, type GivenBy, type Shows} from '@/packages/common/Container';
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
export type CommentListGiven = GivenBy<typeof mixedList>;

/** Comments and their replies as the browser and the mini program list them. */
export const CommentListContainer = <View,>(own: CommentListProps & Shows<View, typeof mixedList>) => (
  <Container spec={mixedList} {...own} />
);
