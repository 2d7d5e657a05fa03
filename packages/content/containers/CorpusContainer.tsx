import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import * as CorpusActions from '../actions/corpusActions';
import {fetchGroupDetail} from '../actions/groupActions';
import {corpusInfoById} from '../model/corpus/selectors';
import {getGroupById} from '../model/group/selectors/groups';
import {getFeedMarkups} from '../model/utils/configSelectors';
import {effectiveGroupRoles, groupRoles} from './groupRoles';

export interface CorpusProps {
  corpusId?: string;
  needGroupInfo?: boolean;
  groupId?: string;
}

const {createCorpus, deleteCorpus, updateCorpus, fetchCorpusInfo, fetchCorpusesByParentId, fetchWeeklyCorpusStatDatas} =
  CorpusActions;

const corpus = {
  props: (state, {corpusId, needGroupInfo, groupId}) => {
    const {isUserLogined, activeUserId} = groupRoles(state, groupId);
    const {isGroupOwner, isGroupAdmin, isSysAdmin} = effectiveGroupRoles(state, groupId);
    return {
      isUserLogined,
      activeUserId,
      ...(corpusId && {corpus: corpusInfoById(state, corpusId)}),
      feedMarkups: getFeedMarkups(state),
      ...(needGroupInfo && {groupInfo: getGroupById(state, groupId), isGroupOwner, isGroupAdmin, isSysAdmin}),
    };
  },
  injectedActions: 'last',
  actions: {
    createCorpus,
    deleteCorpus,
    updateCorpus,
    fetchCorpusInfo,
    fetchCorpusesByParentId,
    fetchWeeklyCorpusStatDatas,
    fetchGroupDetail,
  },
} satisfies ContainerSpec<CorpusProps>;
export type CorpusProvidedProps = ProvidedProps<typeof corpus>;

/** Provides a set of homework (corpus), and the actions to create and change one. */
export const CorpusContainer = <View,>(own: CorpusProps & ContainerProps<View, typeof corpus>) => (
  <Container spec={corpus} {...own} />
);
