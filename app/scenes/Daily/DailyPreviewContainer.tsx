import {ScrollView, StyleSheet, View} from 'react-native';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import {activeUserId, activeUserInfo} from '@/packages/user/selectors/session';
import {DailyListContentView} from './DailyListContentView';
import {fetchDailyUserOrColumnFollowStatus} from './dailyFollows';
import {fetchDailyDetail} from './data/dailyActions';
import {getDailyById} from './data/dailySelectors';

type DailyPreviewProps = SceneProps['DAILY_PREVIEW'];

const preview = {
  props: (state, {dailyId}) => ({
    currentDailyDetail: getDailyById(state, dailyId),
    activeUserId: activeUserId(state),
    userInfo: plain(activeUserInfo(state)),
  }),
  actions: {fetchDailyDetail, fetchUserFollowStatus},
} satisfies ContainerSpec<DailyPreviewProps>;

const DailyPreviewContainer = (props: DailyPreviewProps) => (
  <Container spec={preview} component={DailyPreviewView} {...props} />
);
export default DailyPreviewContainer;

/** A page with a single issue. */
function DailyPreviewView(props: DailyPreviewProps & ProvidedProps<typeof preview>) {
  const {dailyId, title, currentDailyDetail, activeUserId, userInfo, fetchDailyDetail, fetchUserFollowStatus} = props;
  const {state, reload} = useFirstLoad(fetchDailyDetail, {reportId: dailyId}, issue =>
    fetchDailyUserOrColumnFollowStatus({data: [issue]}, fetchUserFollowStatus),
  );
  return (
    <View style={styles.page}>
      {currentDailyDetail.objectId ? (
        <ScrollView contentContainerStyle={styles.content}>
          <DailyListContentView isLast dailyData={currentDailyDetail} activeUserId={activeUserId} userInfo={userInfo} />
        </ScrollView>
      ) : state === 'failed' ? (
        <LoadFailedView reload={reload} containerStyle={styles.failed} />
      ) : (
        <LoadingView />
      )}
      <NavBar title={`${title} 日报`} showLeftImage />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
  content: {paddingBottom: PAGE_PADDING_BOTTOM},
  failed: {flexGrow: 1},
});
