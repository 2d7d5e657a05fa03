import {Container, type ContainerProps, type ContainerSpec, type InjectionProps} from '@/packages/common/Container';
import type {ParamsOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import {activeUserId, type Memo} from '@/packages/user/selectors/session';
import * as ContentActions from '../actions';
import {memoizeCommentBasicInfoList, memoizeCommentDetailInfoList} from '../model/memo/views';
import {commentPermissions} from './commentPage';
import {injectedPropsOf} from './injected';

type ListParams = Parameters<typeof ContentActions.fetchCommentsByParent>[0];

export interface MemoizeCommentListProps {
  parentInfo: ParamsOf<'wexaFetchCommentsByParent'>['parentInfo'];
  /** Shows the replies to one comment or review, instead of comments with their first replies. */
  isSubCommentList?: boolean;
  platform?: string;
  isGroupAdmin?: boolean;
}

interface ListMemo {
  views: Memo;
  /** The injected props, computed once for each mounted list. */
  injected?: object;
}

const commentList = {
  memo: () => ({views: new Map()}),
  props: (state, own, memo) => {
    const {parentInfo, isSubCommentList, platform, isGroupAdmin} = own;
    memo.injected ??= injectedPropsOf(state, own);
    return {
      datas: isSubCommentList
        ? memoizeCommentBasicInfoList(state, memo.views, parentInfo.id)
        : memoizeCommentDetailInfoList(state, memo.views, parentInfo.id, platform),
      activeUserId: activeUserId(state),
      ...commentPermissions(state, isGroupAdmin),
      ...memo.injected,
    };
  },
  injectedProps: 'none',
  actions: ContentActions,
  methods: (dispatch, own) => ({
    fetchDatas: (params: ActionParams<Partial<ListParams>> = {}) => {
      const {parentInfo, isSubCommentList} = own();
      const first = params.platform !== 'web' && !params.page && {page: 0};
      return dispatch(
        ContentActions.fetchCommentsByParent({pageSize: 10, parentInfo, isSubCommentList, ...params, ...first}),
      );
    },
  }),
} satisfies ContainerSpec<MemoizeCommentListProps & InjectionProps, ListMemo>;

/** Provides comments with their first replies, for the app. The likes of the replies are missing. */
export const MemoizeCommentListContainer = <View,>(
  own: MemoizeCommentListProps & ContainerProps<View, typeof commentList>,
) => <Container spec={commentList} {...own} />;
