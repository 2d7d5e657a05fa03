import {changeLinkingState, getLinkingUrl, isLaunchByUrl} from '@/app/services/deepLinking';
import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import {totalUnreadCount} from '@/packages/messaging/selectors/conversations';
import {fetchUserAchvDatas} from '@/packages/user/actions/social';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {getUserAchvDatas} from '@/packages/user/selectors/belongings';
import {getUserEditorRole} from '@/packages/user/selectors/permissions';
import {
  activeUserDetail,
  activeUserId,
  activeUserInfo,
  getLoginSessionKey,
  isUserLogined,
} from '@/packages/user/selectors/session';
import {fetchDailyByDate, fetchDailyDetail, like, unlike} from '../Daily/data/dailyActions';
import {getDailyById, getDailyData} from '../Daily/data/dailySelectors';

export interface TimelineHeaderProps {
  /** The id of the daily issue that a page shows. */
  dailyId?: string;
}

const header = {
  props: (state, {dailyId}) => {
    const userId = activeUserId(state);
    return {
      dailys: getDailyData(state),
      currentDailyDetail: getDailyById(state, dailyId),
      userInfo: plain<UserInfoFields>(activeUserInfo(state)),
      activeUserDetail: plain(activeUserDetail(state)),
      editorRole: getUserEditorRole(state, userId),
      isUserLogined: isUserLogined(state),
      userId,
      activeUserId: userId,
      loginSessionKey: getLoginSessionKey(state),
      isLaunchByUrl: isLaunchByUrl(state),
      linkingUrl: getLinkingUrl(state),
      totalUnreadCount: totalUnreadCount(state, userId),
      userAchvDatas: getUserAchvDatas(state, userId),
    };
  },
  actions: {fetchUserAchvDatas, fetchDailyDetail, fetchDailyByDate, like, unLike: unlike, changeLinkingState},
} satisfies ContainerSpec<TimelineHeaderProps>;
export type TimelineHeaderProvidedProps = ProvidedProps<typeof header>;

/** Provides the reader and the daily issues to the header of the timeline, and to the pages of these issues. */
export const TimelineHeaderContainer = <View,>(own: TimelineHeaderProps & ContainerProps<View, typeof header>) => (
  <Container spec={header} {...own} />
);
