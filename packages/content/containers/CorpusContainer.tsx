import {Container, type ContainerSpec, type GivenBy, type Shows} from '@/packages/common/Container';
import * as CorpusActions from '../actions/corpusActions';
import {fetchGroupDetail} from '../actions/groupActions';
import {corpusInfoById} from '../model/corpus/selectors';
import {getGroupById} from '../model/group/selectors/groups';
import {getFeedMarkups} from '../model/utils/configSelectors';
import {groupRoles, raisedGroupRoles} from './groupRoles';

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
    const {isGroupOwner, isGroupAdmin, isSysAdmin} = raisedGroupRoles(state, groupId);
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
export type CorpusGiven = GivenBy<typeof corpus>;

/** One set of articles, and its form. */
export const CorpusContainer = <View,>(own: CorpusProps & Shows<View, typeof corpus>) => (
  <Container spec={corpus} {...own} />
);
