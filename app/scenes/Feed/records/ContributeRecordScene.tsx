import {ScrollView, StyleSheet, View} from 'react-native';
import {ContributeRecord} from '@/app/cells/records/ContributeRecord';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {useBlockPressesOnChange} from '@/app/components/useBlockPressesOnChange';
import {Colors} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router/sceneTable';
import {runCloudFunc} from '@/app/services/cloud';
import type {InjectedViewProps} from '@/packages/common/Container';
import type {ParamsOf} from '@/packages/common/contract';
import {deleteContributionByFeedId} from '@/packages/content/actions/contributions';
import {contributionIntoRecommendation} from '@/packages/content/actions/recommendations';
import {FeedContainer, type FeedProvidedProps} from '@/packages/content/containers/FeedContainer';

const injectedActions = {deleteContributionByFeedId, contributionIntoRecommendation};

const ContributeRecordScene = (props: SceneProps['FEED_CONTRIBUTE_RECORD']) => (
  <FeedContainer {...props} component={ContributeRecordView} injectedActions={injectedActions} />
);
export default ContributeRecordScene;

/** Loads the state of the article in a group, and whether the viewer may change it. */
const fetchContributeRecordStatus = (params: ParamsOf<'wexaFetchContributeRecordStatus'>) =>
  runCloudFunc('wexaFetchContributeRecordStatus', params);

interface ContributeRecordViewProps extends FeedProvidedProps, InjectedViewProps<{}, typeof injectedActions> {
  feedId: string;
}

/** The groups that include an article. */
function ContributeRecordView(props: ContributeRecordViewProps) {
  const {feedId, activeUser, isSysAdmin, contributeRecords = []} = props;
  const {state, reload} = useFirstLoad(props.fetchFeedContributeGroups, {feedId});
  const isMissing = !contributeRecords.length && state !== 'ready';
  useBlockPressesOnChange(contributeRecords.length);
  return (
    <View style={styles.page}>
      {isMissing && (state === 'failed' ? <LoadFailedView reload={reload} /> : <LoadingView />)}
      <ScrollView bounces={false} showsVerticalScrollIndicator={false} contentContainerStyle={styles.content}>
        {contributeRecords.map((data, index) => (
          <ContributeRecord
            key={data.groupId ?? index}
            data={data}
            showOpers
            deleteContributionByFeedId={props.deleteContributionByFeedId}
            contributionIntoRecommendation={props.contributionIntoRecommendation}
            passedProps={{
              feedId,
              index,
              fetchContributeRecordStatus,
              activeUser,
              isSuperAdmin: isSysAdmin,
              isLastRow: index === contributeRecords.length - 1,
              containerStyle: styles.card,
            }}
          />
        ))}
      </ScrollView>
      <NavBar title="收录记录" showLeftImage />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  content: {gap: 10, paddingTop: 15, paddingBottom: 20 + PAGE_PADDING_BOTTOM},
  card: {marginHorizontal: 15, borderRadius: 4, overflow: 'hidden'},
});
