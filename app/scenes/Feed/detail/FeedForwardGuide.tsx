import {useEffect, useRef} from 'react';
import {StyleSheet} from 'react-native';
import {GuideBubble} from '@/app/components/GuideBubble';
import {PAGE_PADDING_BOTTOM, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {hideFeedDetailForwardGuide} from '@/app/services/guide/guideActions';
import {isFeedDetailForwardGuideShowed} from '@/app/services/guide/guideSelectors';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';

const guide = {
  props: state => ({isForwardGuideShowed: isFeedDetailForwardGuideShowed(state)}),
  actions: {hideFeedDetailForwardGuide},
} satisfies ContainerSpec;

interface GuideProps extends ProvidedProps<typeof guide> {
  isShow?: boolean;
}

function ForwardGuide({isShow, isForwardGuideShowed, ...actions}: GuideProps) {
  const isVisible = Boolean(isShow) && !isForwardGuideShowed;
  const seen = useRef(actions.hideFeedDetailForwardGuide);
  useEffect(() => {
    const markAsSeen = seen.current;
    return isVisible ? () => void markAsSeen() : undefined;
  }, [isVisible]);
  if (!isVisible) return null;
  return (
    <GuideBubble
      title="转发文章"
      text="分享到动态让更多人看到"
      arrowOffset={PAGE_WIDTH / 8 - 6}
      onPress={() => actions.hideFeedDetailForwardGuide()}
      style={styles.place}
    />
  );
}

/** A hint at the forward button, shown once. Leaving the page counts as having seen it. */
export const FeedForwardGuide = ({isShow}: {isShow?: boolean}) => (
  <Container spec={guide} component={ForwardGuide} isShow={isShow} />
);

const styles = StyleSheet.create({place: {bottom: 56 + PAGE_PADDING_BOTTOM}});
