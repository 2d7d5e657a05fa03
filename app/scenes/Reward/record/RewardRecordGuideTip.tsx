import {StyleSheet} from 'react-native';
import {GuideBubble} from '@/app/components/GuideBubble';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {hideRewardRecordGuide} from '@/app/services/guide/guideActions';
import {isRewardRecordGuideShowed} from '@/app/services/guide/guideSelectors';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {LAST_TAB_OFFSET, TAB_BAR_HEIGHT} from './RewardRecordTabBar';

const guide = {
  props: state => ({isRewardRecordGuideShowed: isRewardRecordGuideShowed(state)}),
  actions: {hideRewardRecordGuide},
} satisfies ContainerSpec;

interface GuideTipProps extends ProvidedProps<typeof guide> {
  isShow?: boolean;
}

const GuideTip = ({isShow, isRewardRecordGuideShowed: isSeen, ...actions}: GuideTipProps) =>
  isShow && !isSeen ? (
    <GuideBubble
      pointsUp
      title="赞赏记录"
      text="看看收到谁的赞赏在这里哦"
      arrowOffset={LAST_TAB_OFFSET - RIGHT}
      onPress={() => actions.hideRewardRecordGuide()}
      style={styles.place}
    />
  ) : null;

/** Points at the tab with the tips. A tap hides the hint for good. */
export const RewardRecordGuideTip = ({isShow}: {isShow?: boolean}) => (
  <Container spec={guide} component={GuideTip} isShow={isShow} />
);

const RIGHT = 30;

const styles = StyleSheet.create({place: {top: NAV_BAR_HEIGHT + TAB_BAR_HEIGHT, right: RIGHT}});
