import {StyleSheet, View} from 'react-native';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf} from '@/app/components/lists/pageConfig';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {SwipePages} from '@/app/components/tabs/SwipePages';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router';
import {FeedDeluxeLikesContainer} from '@/packages/content/containers/FeedDeluxeLikesContainer';
import {RewardRecordGuideTip} from './RewardRecordGuideTip';
import {RewardRecordTabBar} from './RewardRecordTabBar';

type Records = ListPropsOf<typeof FeedDeluxeLikesContainer, 'from' | 'activeUserId' | 'creatorId' | 'rewardAmount'>;

const pageConfig = {
  listPropName: 'datas',
  hideSeperator: true,
  location: ListViewLocations.FEED_LIKE_RECORD,
  listCellProps: {
    from: 'from',
    type: 'type',
    creatorId: 'creatorId',
    activeUserId: 'activeUserId',
    rewardAmount: 'rewardAmount',
  },
} as const;

const listOf = (desc: string) => ({
  ...pageConfig,
  empty: {emptyType: 'EMPTY_LIST' as const, desc, containerStyle: {paddingTop: 150}},
});

const gifts = listOf('暂无送礼物记录');
const tips = listOf('暂无赞赏记录');

/** The gifts and tips that an article has received. */
export default function RewardRecordScene({activeTab, ...feed}: SceneProps['REWARD_RECORD']) {
  return (
    <View style={styles.page}>
      <SwipePages initialPage={activeTab} renderTabBar={bar => <RewardRecordTabBar {...bar} />}>
        <FeedDeluxeLikesContainer component={PageContent<Records>} {...feed} type="like" pageConfig={gifts} />
        <FeedDeluxeLikesContainer component={PageContent<Records>} {...feed} type="reward" pageConfig={tips} />
      </SwipePages>
      <RewardRecordGuideTip isShow />
      <NavBar title="赞赏记录" showLeftImage />
    </View>
  );
}

const styles = StyleSheet.create({page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white}});
