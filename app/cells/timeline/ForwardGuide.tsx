import {useEffect, useRef} from 'react';
import {StyleSheet} from 'react-native';
import {GuideBubble} from '@/app/components/GuideBubble';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';

interface ForwardGuideProps {
  isShow: boolean;
  isForwardGuideShowed: boolean;
  hideTimelineForwardGuide: () => void;
  /** Hears where in the row it stands. */
  changeForwardGuideStatus: (top: number) => void;
}

/** Points once at the button that forwards an entry. Scrolled away with its row, it was seen. */
export function ForwardGuide({isShow, isForwardGuideShowed, ...actions}: ForwardGuideProps) {
  const {hideTimelineForwardGuide, changeForwardGuideStatus} = actions;
  const isVisible = isShow && !isForwardGuideShowed;
  const leave = useRef<() => void>(undefined);
  useEffect(() => {
    leave.current = isVisible ? hideTimelineForwardGuide : undefined;
  });
  useEffect(() => () => leave.current?.(), []);
  if (!isVisible) return null;
  return (
    <GuideBubble
      title="转发文章"
      text="点击这里，也可以转发这篇作品哟"
      tip={PAGE_WIDTH / 6 - 6}
      onPress={hideTimelineForwardGuide}
      onLayout={({nativeEvent}) => changeForwardGuideStatus(nativeEvent.layout.y)}
      style={styles.place}
    />
  );
}

const styles = StyleSheet.create({place: {bottom: 50, zIndex: 1}});
