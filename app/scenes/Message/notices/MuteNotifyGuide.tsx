import {StyleSheet} from 'react-native';
import {GuideBubble} from '@/app/components/GuideBubble';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {hideDynamicMessageGuideGuide} from '@/app/services/guide/guideActions';
import {isDynamicMessageGuideShowed} from '@/app/services/guide/guideSelectors';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';

const guide = {
  props: state => ({isShowed: isDynamicMessageGuideShowed(state)}),
  actions: {hideDynamicMessageGuideGuide},
} satisfies ContainerSpec;

const MuteGuide = ({isShowed, ...actions}: ProvidedProps<typeof guide>) =>
  isShowed ? null : (
    <GuideBubble
      title="消息勿扰"
      text="屏蔽未关注用户的提醒"
      arrowOffset={20}
      pointsUp
      onPress={() => actions.hideDynamicMessageGuideGuide()}
      style={styles.place}
    />
  );

/** Points out the mute button once. */
export const MuteNotifyGuide = () => <Container spec={guide} component={MuteGuide} />;

const styles = StyleSheet.create({place: {top: NAV_BAR_HEIGHT + 4, zIndex: 1}});
