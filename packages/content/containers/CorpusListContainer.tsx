import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import {pagingModeFor} from '@/packages/common/paging';
import type {ActionParams} from '@/packages/common/params';
import {activeUserId, isUserLogined} from '@/packages/user/selectors/session';
import * as CorpusActions from '../actions/corpusActions';
import {submitHomeworkToCorpus} from '../actions/groupActions';
import {getCorpusListByParentId} from '../model/corpus/selectors';
import {feedById} from '../model/feed/lookups';
import {getFeedMarkups} from '../model/utils/configSelectors';

export interface CorpusListProps {
  /** The group id of a class. */
  parentId: string;
  parentType: 'group';
  /** An article that is being handed in. */
  feedId?: string;
}

const {createCorpus, deleteCorpus, updateCorpus, fetchCorpusInfo, fetchCorpusesByParentId} = CorpusActions;

const corpusList = {
  props: (state, {parentId, feedId}) => {
    const {totalCnt, corpusList: datas} = getCorpusListByParentId(state, parentId);
    return {
      totalCnt,
      datas,
      isUserLogined: isUserLogined(state),
      activeUserId: activeUserId(state),
      feedMarkups: getFeedMarkups(state),
      ...(feedId && {feed: feedById(state, feedId)}),
    };
  },
  injectedActions: 'none',
  actions: {
    createCorpus,
    deleteCorpus,
    updateCorpus,
    fetchCorpusInfo,
    fetchCorpusesByParentId,
    submitHomeworkToCorpus,
  },
  methods: (dispatch, own) => ({
    fetchDatas: (params: ActionParams = {}) => {
      const {parentId, parentType: type} = own();
      return dispatch(fetchCorpusesByParentId({parentId, type, ...params, pagingMode: pagingModeFor(params)}));
    },
  }),
} satisfies ContainerSpec<CorpusListProps>;

/** Provides the sets of homework (corpora) of a class. */
export const CorpusListContainer = <View,>(own: CorpusListProps & ContainerProps<View, typeof corpusList>) => (
  <Container spec={corpusList} {...own} />
);
