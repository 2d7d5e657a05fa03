import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import type {ActionParams} from '@/packages/common/params';
import {activeUserId, isSuperAdmin, isUserLogined} from '@/packages/user/selectors/session';
import * as ContentActions from '../actions';
import {getGroupBanners} from '../model/group/selectors/groups';
import * as schools from '../model/group/selectors/schools';
import {BannerType} from '../model/utils/bannerType';
import {activeUserProps} from './groupPeople';

export interface SchoolSquareProps {
  /** Selects the banners that `fetchDatas` loads. If missing, `fetchDatas` loads the star schools. */
  dataType?: (typeof BannerType)[keyof typeof BannerType];
  /** The id of a school that has its own banners. */
  groupId?: string;
}

const schoolSquare = {
  props: (state, {groupId}) => {
    const activeUser = activeUserId(state);
    return {
      banners: schools.fetchSchoolSquareBanner(state),
      currentStarSchool: schools.getCurrentStarSchool(state),
      starSchoolList: schools.getStarSchoolList(state),
      schoolSearchList: schools.getSearchList(state),
      isUserLogined: isUserLogined(state),
      ...(activeUser && {...activeUserProps(state), isSysAdmin: isSuperAdmin(state, activeUser)}),
      ...(groupId && {groupBanners: getGroupBanners(state, groupId)}),
    };
  },
  injectedProps: 'none',
  actions: ContentActions,
  methods: (dispatch, own) => ({
    fetchDatas: (params: ActionParams = {}): Promise<any> => {
      const {dataType, groupId = ''} = own();
      if (dataType === BannerType.SCHOOL_SUBSITE) {
        return dispatch(ContentActions.fetchGroupBanners({...params, groupId}));
      }
      return dataType === BannerType.SCHOOL_SQUARE
        ? dispatch(ContentActions.fetchSchoolSquareBanners(params))
        : dispatch(ContentActions.fetchStarSchoolList(params));
    },
  }),
} satisfies ContainerSpec<SchoolSquareProps>;

/** Provides the star schools, the school search and the banners of the page about all schools. */
export const SchoolSquareContainer = <View,>(own: SchoolSquareProps & ContainerProps<View, typeof schoolSquare>) => (
  <Container spec={schoolSquare} {...own} />
);
