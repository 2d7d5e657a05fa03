import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import type {ActionParams} from '@/packages/common/params';
import {activeUserId} from '@/packages/user/selectors/session';
import {searchFeedsForHomeworkSubmit} from '../actions/feedSearches';
import {submitHomeworkToClassSite, submitHomeworkToCorpus} from '../actions/groupActions';
import {getFeedsForHomeworkSubmit} from '../model/lists/feedList/selectors';
import {groupRoles} from './groupRoles';

export interface HomeworkSubmitProps {
  groupId: string;
  dataType: 'publicFeed' | 'privacyFeed' | 'homeworkFeed';
  searchKey?: string;
}

const homeworkSubmit = {
  props: (state, {groupId, dataType, searchKey}) => {
    const {isUserLogined, activeUserId: activeUser, isGroupAdmin, isSysAdmin} = groupRoles(state, groupId);
    return {
      isUserLogined,
      ...(activeUser && {activeUserId: activeUser}),
      isGroupAdmin: isGroupAdmin || isSysAdmin,
      datas: getFeedsForHomeworkSubmit(state, dataType, searchKey),
    };
  },
  injectedProps: 'none',
  actions: {submitHomeworkToClassSite, submitHomeworkToCorpus},
  methods: (dispatch, own, getState) => ({
    fetchDatas: (params: ActionParams = {}) => {
      const {searchKey, dataType} = own();
      return dispatch(
        searchFeedsForHomeworkSubmit({userId: activeUserId(getState())!, searchKey, dataType, ...params}),
      );
    },
  }),
} satisfies ContainerSpec<HomeworkSubmitProps>;

/** Provides the current user's articles, so that he can hand one in as homework. */
export const HomeworkSubmitContainer = <View,>(
  own: HomeworkSubmitProps & ContainerProps<View, typeof homeworkSubmit>,
) => <Container spec={homeworkSubmit} {...own} />;
