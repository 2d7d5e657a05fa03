import {useEffect, useRef, useState} from 'react';
import {Animated, Easing, Image, StyleSheet, Text, View} from 'react-native';
import {PAGE_PADDING_BOTTOM, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DataTriangleDown, LightBlack} from '@/app/img';
import {hideFeedDetailForwardGuide} from '@/app/services/guide/guideActions';
import {isFeedDetailForwardGuideShowed} from '@/app/services/guide/guideSelectors';
import {Container, type ContainerSpec, type GivenBy} from '@/packages/common/Container';

const guide = {
  props: state => ({isForwardGuideShowed: isFeedDetailForwardGuideShowed(state)}),
  actions: {hideFeedDetailForwardGuide},
} satisfies ContainerSpec;

interface GuideProps extends GivenBy<typeof guide> {
  isShow?: boolean;
}

const CYCLE = 1200;
const TRIANGLE = 15;

function ForwardGuide({isShow, isForwardGuideShowed, ...actions}: GuideProps) {
  const isVisible = Boolean(isShow) && !isForwardGuideShowed;
  const [time] = useState(() => new Animated.Value(0));
  const seen = useRef(actions.hideFeedDetailForwardGuide);

  useEffect(() => {
    if (!isVisible) return;
    const swing = Animated.loop(
      Animated.timing(time, {toValue: 1, duration: CYCLE, easing: Easing.linear, useNativeDriver: true}),
    );
    swing.start();
    const markAsSeen = seen.current;
    return () => {
      swing.stop();
      markAsSeen();
    };
  }, [isVisible, time]);

  if (!isVisible) return null;
  const translateY = time.interpolate({inputRange: [0, 0.5, 1], outputRange: [0, 6, 0]});
  return (
    <Animated.View style={[styles.guide, {transform: [{translateY}]}]}>
      <TouchButton style={styles.bubble} onPress={() => actions.hideFeedDetailForwardGuide()}>
        <Image source={LightBlack} />
        <View>
          <Text style={styles.title}>转发文章</Text>
          <Text style={styles.text}>分享到动态让更多人看到</Text>
        </View>
      </TouchButton>
      <Image source={DataTriangleDown} style={styles.triangle} />
    </Animated.View>
  );
}

/** Points once at the button that forwards an article; leaving the page counts as having seen it. */
export const FeedForwardGuide = ({isShow}: {isShow?: boolean}) => (
  <Container spec={guide} component={ForwardGuide} isShow={isShow} />
);

const styles = StyleSheet.create({
  guide: {position: 'absolute', right: 6, bottom: 56 + PAGE_PADDING_BOTTOM, height: 71, alignItems: 'flex-end'},
  bubble: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    height: 58,
    paddingHorizontal: 16,
    borderRadius: 29,
    backgroundColor: Colors.yellowD8,
  },
  title: {fontSize: Sizes.font14, fontWeight: 'bold', color: Colors.mainTextColor},
  text: {fontSize: Sizes.font12, color: Colors.mainTextColor, marginTop: 2},
  triangle: {width: TRIANGLE, height: 9, marginTop: -1, marginRight: (PAGE_WIDTH / 4 - TRIANGLE) / 2 - 6},
});
