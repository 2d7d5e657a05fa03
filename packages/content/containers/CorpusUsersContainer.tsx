import {Container, type ContainerSpec, type GivenBy, type Shows} from '@/packages/common/Container';
import type {CorpusWriters} from '@/packages/common/contract/corpora';
import type {ActionParams} from '@/packages/common/params';
import {fetchTopicCorpusUserDatas, fetchWeeklyCorpusUserDatas} from '../actions/corpusActions';
import {type CorpusPlaceProps, weekOf} from './CorpusFeedsContainer';
import {corpusPageActions} from './corpusPageActions';
import {groupRoles} from './groupRoles';

const NOBODY: never[] = [];

const corpusUsers = {
  // they come as the answer of `fetchDatas`
  props: (state, {groupId}) => ({datas: NOBODY, ...groupRoles(state, groupId)}),
  injectedProps: 'none',
  actions: corpusPageActions,
  methods: (dispatch, own) => ({
    fetchDatas: (params: ActionParams = {}): Promise<CorpusWriters | undefined> | undefined => {
      const {corpusType, corpusId = ''} = own();
      if (corpusType === 'weekly') return dispatch(fetchWeeklyCorpusUserDatas({...params, ...weekOf(own())}));
      if (corpusType === 'topic') return dispatch(fetchTopicCorpusUserDatas({...params, corpusId}));
      return undefined;
    },
  }),
} satisfies ContainerSpec<CorpusPlaceProps>;
export type CorpusUsersGiven = GivenBy<typeof corpusUsers>;

/** Who wrote for a week or a set, and who didn't. */
export const CorpusUsersContainer = <View,>(own: CorpusPlaceProps & Shows<View, typeof corpusUsers>) => (
  <Container spec={corpusUsers} {...own} />
);
