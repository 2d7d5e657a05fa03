import {Container, type ContainerProps, type ContainerSpec, type InjectionProps} from '@/packages/common/Container';
import type {ActionParams} from '@/packages/common/params';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {activeUserDetail, isUserLogined} from '@/packages/user/selectors/session';
import {fetchSchoolBasicInfos, fetchSchoolFullInfos} from '../actions/schoolPages';
import {getSchoolDomainInfos, schoolInfoById} from '../model/group/selectors/schools';
import type {SchoolInfoFields} from '../model/records/group/SchoolInfo';
import * as groupPage from './GroupContainer';
import {activeUserProps} from './groupPeople';

export interface CampusProps extends groupPage.GroupProps {
  /** The host name of the school's website. Identifies the school if there is no `groupId`. */
  hostname?: string;
  /** Also provides the school's group with its members. */
  showFullInfo?: boolean;
}

const schoolOf = (state: RootState, {groupId, hostname}: CampusProps): string | undefined =>
  groupId || (hostname && getSchoolDomainInfos(state).find(domain => domain.hostname === hostname)?.schoolId);

const ownSchool = (state: RootState): string | undefined =>
  isUserLogined(state) ? activeUserDetail(state).campus : undefined;

const schoolInfo = (state: RootState, schoolId?: string) =>
  plain<Partial<SchoolInfoFields>>(schoolInfoById(state, schoolId));

function basicProps(state: RootState, own: CampusProps) {
  const named = schoolOf(state, own);
  const schoolId = named || ownSchool(state);
  return {
    ...(!own.groupId && {groupId: named}),
    isUserLogined: isUserLogined(state),
    ...activeUserProps(state),
    noCampus: !schoolId,
    ...(schoolId && {schoolInfo: schoolInfo(state, schoolId)}),
  };
}

type GroupMethods = ReturnType<typeof groupPage.mapDispatchToProps.methods>;
const groupMethods: NonNullable<ContainerSpec<CampusProps>['methods']> = groupPage.mapDispatchToProps.methods;

const campus = {
  ...groupPage.mapDispatchToProps,
  props: (state, own) =>
    own.showFullInfo
      ? {...groupPage.mapStateToProps(state, own), schoolInfo: schoolInfo(state, schoolOf(state, own))}
      : basicProps(state, own),
  injectedProps: 'none',
  methods: (dispatch, own, getState) => ({
    ...(groupMethods(dispatch, own, getState) as GroupMethods),
    fetchDatas: (params: ActionParams<{groupId?: string}> = {}): Promise<any> => {
      const named = schoolOf(getState(), own());
      if (own().showFullInfo) return dispatch(fetchSchoolFullInfos({groupId: named ?? '', ...params}));
      const groupId = named || ownSchool(getState());
      return groupId ? dispatch(fetchSchoolBasicInfos({...params, groupId})) : Promise.resolve();
    },
  }),
} satisfies ContainerSpec<CampusProps & InjectionProps>;

/**
 * Provides the school with this `groupId` or `hostname`. If no school is found, it is the current user's own, unless
 * `showFullInfo` is set.
 */
export const CampusContainer = <View,>(own: CampusProps & ContainerProps<View, typeof campus>) => (
  <Container spec={campus} {...own} />
);
