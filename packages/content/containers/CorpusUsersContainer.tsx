import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import type {CorpusWriters} from '@/packages/common/contract/corpora';
import type {ActionParams} from '@/packages/common/params';
import {fetchTopicCorpusUserDatas, fetchWeeklyCorpusUserDatas} from '../actions/corpusActions';
import {type CorpusRefProps, weekParams} from './CorpusFeedsContainer';
import {corpusPageActions} from './corpusPageActions';
import {groupRoles} from './groupRoles';

const NOBODY: never[] = [];

const corpusUsers = {
  // the users aren't in the store: the view gets them from `fetchDatas`
  props: (state, {groupId}) => ({datas: NOBODY, ...groupRoles(state, groupId)}),
  injectedProps: 'none',
  actions: corpusPageActions,
  methods: (dispatch, own) => ({
    fetchDatas: (params: ActionParams = {}): Promise<CorpusWriters | undefined> | undefined => {
      const {corpusType, corpusId = ''} = own();
      if (corpusType === 'weekly') return dispatch(fetchWeeklyCorpusUserDatas({...params, ...weekParams(own())}));
      if (corpusType === 'topic') return dispatch(fetchTopicCorpusUserDatas({...params, corpusId}));
      return undefined;
    },
  }),
} satisfies ContainerSpec<CorpusRefProps>;
export type CorpusUsersProvidedProps = ProvidedProps<typeof corpusUsers>;

/** Provides the members of a class who have written for a week or a corpus, and those who haven't. */
export const CorpusUsersContainer = <View,>(own: CorpusRefProps & ContainerProps<View, typeof corpusUsers>) => (
  <Container spec={corpusUsers} {...own} />
);
