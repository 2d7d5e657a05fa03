import {Container, type ContainerProps, type ContainerSpec, type InjectionProps} from '@/packages/common/Container';
import type {ParamsOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import {activeUserId, isUserLogined} from '@/packages/user/selectors/session';
import * as ContentActions from '../actions';
import {getGroupContributeApplies} from '../model/group/selectors';

type Queue = Pick<ParamsOf<'wexaFetchContributeApplies'>, 'groupId' | 'applyStatus' | 'filterBy'>;

export interface ContributeAppliesProps extends Queue {}

const queueOf = ({groupId, applyStatus, filterBy}: Queue): Queue => ({groupId, applyStatus, filterBy});

const contributeApplies = {
  props: (state, own) => ({
    datas: getGroupContributeApplies(state, queueOf(own)),
    activeUserId: activeUserId(state),
    isUserLogined: isUserLogined(state),
  }),
  injectedProps: 'none',
  actions: ContentActions,
  methods: (dispatch, own) => ({
    fetchDatas: (params: ActionParams = {}) =>
      dispatch(ContentActions.fetchContributeApplies({...params, ...queueOf(own())})),
  }),
} satisfies ContainerSpec<ContributeAppliesProps & InjectionProps>;

/** Provides the requests to contribute an article to a group. */
export const ContributeAppliesContainer = <View,>(
  own: ContributeAppliesProps & ContainerProps<View, typeof contributeApplies>,
) => <Container spec={contributeApplies} {...own} />;
