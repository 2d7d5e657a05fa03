import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import type {ParamsOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import type {RootState} from '@/packages/common/state';
import {fetchGroupHomeworkFeeds, fetchTopicCorpusFeedDatas, fetchWeeklyCorpusFeedDatas} from '../actions/corpusActions';
import * as selectors from '../model/group/selectors/corpora';
import {getFeedMarkups} from '../model/utils/configSelectors';
import {corpusPageActions} from './corpusPageActions';
import {groupRoles} from './groupRoles';

type Order = Pick<ParamsOf<'wexaFetchGroupHomeworkFeeds'>, 'markup' | 'sortBy' | 'sortOrder'>;

export interface CorpusRefProps {
  /** If missing, the list contains all homework of the class. */
  corpusType?: 'weekly' | 'topic';
  groupId?: string;
  year?: number;
  month?: number;
  week?: number;
  corpusId?: string;
}

export interface CorpusFeedsProps extends CorpusRefProps, Order {
  groupUserId?: string;
}

export const weekParams = ({groupId = '', year = 0, month = 0, week = 0}: CorpusRefProps) => ({
  groupId,
  year,
  month,
  week,
});
const orderOf = ({markup, sortBy, sortOrder}: Order): Order => ({markup, sortBy, sortOrder});

function feedsOf(state: RootState, own: CorpusFeedsProps) {
  const {corpusType, groupId = '', corpusId = ''} = own;
  const order = orderOf(own);
  if (corpusType === 'weekly') return selectors.getWeeklyCorpusFeeds(state, {...weekParams(own), ...order});
  if (corpusType === 'topic') return selectors.getTopicCorpusFeeds(state, {corpusId, ...order});
  return selectors.getGroupHomeworkFeeds(state, {groupId, ...order});
}

const corpusFeeds = {
  props: (state, own) => ({
    datas: feedsOf(state, own),
    feedMarkups: getFeedMarkups(state),
    ...groupRoles(state, own.groupId),
  }),
  injectedProps: 'none',
  actions: corpusPageActions,
  methods: (dispatch, own) => ({
    fetchDatas: (params: ActionParams = {}): Promise<{totalCnt: number; length?: number} | undefined> => {
      const {corpusType, groupId = '', groupUserId, corpusId = ''} = own();
      const order = orderOf(own());
      if (corpusType === 'weekly') {
        return dispatch(fetchWeeklyCorpusFeedDatas({...params, ...order, ...weekParams(own()), groupUserId}));
      }
      if (corpusType === 'topic') return dispatch(fetchTopicCorpusFeedDatas({...params, ...order, corpusId}));
      return dispatch(fetchGroupHomeworkFeeds({...params, ...order, groupId}));
    },
  }),
} satisfies ContainerSpec<CorpusFeedsProps>;
export type CorpusFeedsProvidedProps = ProvidedProps<typeof corpusFeeds>;

/** Provides the homework of one week, of one corpus or of the whole class. */
export const CorpusFeedsContainer = <View,>(own: CorpusFeedsProps & ContainerProps<View, typeof corpusFeeds>) => (
  <Container spec={corpusFeeds} {...own} />
);
