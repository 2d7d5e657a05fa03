import {useEffect, useRef} from 'react';
import {StyleSheet} from 'react-native';
import {GuideBubble} from '@/app/components/GuideBubble';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';

interface ForwardGuideProps {
  isShow: boolean;
  isForwardGuideShowed: boolean;
  hideTimelineForwardGuide: () => void;
  /** Called with the guide's position in the row. */
  changeForwardGuideStatus: (top: number) => void;
}

/** Points at the forward button until the user has closed the guide or its row has unmounted. */
export function ForwardGuide({isShow, isForwardGuideShowed, ...actions}: ForwardGuideProps) {
  const {hideTimelineForwardGuide, changeForwardGuideStatus} = actions;
  const isVisible = isShow && !isForwardGuideShowed;
  const hideOnUnmount = useRef<() => void>(undefined);
  useEffect(() => {
    hideOnUnmount.current = isVisible ? hideTimelineForwardGuide : undefined;
  });
  useEffect(() => () => hideOnUnmount.current?.(), []);
  if (!isVisible) return null;
  return (
    <GuideBubble
      title="转发文章"
      text="点击这里，也可以转发这篇作品哟"
      arrowOffset={PAGE_WIDTH / 6 - 6}
      onPress={hideTimelineForwardGuide}
      onLayout={({nativeEvent}) => changeForwardGuideStatus(nativeEvent.layout.y)}
      style={styles.place}
    />
  );
}

const styles = StyleSheet.create({place: {bottom: 50, zIndex: 1}});
