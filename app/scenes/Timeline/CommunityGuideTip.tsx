import {useEffect, useRef} from 'react';
import {Image, StyleSheet, Text} from 'react-native';
import {Bobbing} from '@/app/components/Bobbing';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DataTriangleDown, LightBlack} from '@/app/img';
import {hideTimelineCommunityGuide} from '@/app/services/guide/guideActions';
import {isTimelineCommunityGuideShowed} from '@/app/services/guide/guideSelectors';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';

interface CommunityGuideTipProps {
  isShow: boolean;
  /** Distance from the bottom of the header. */
  bottom: number;
}

const guide = {
  props: state => ({isCommunityGuideShowed: isTimelineCommunityGuideShowed(state)}),
  actions: {hideTimelineCommunityGuide},
} satisfies ContainerSpec<CommunityGuideTipProps>;

function Tip({isShow, bottom, ...guided}: CommunityGuideTipProps & ProvidedProps<typeof guide>) {
  const {isCommunityGuideShowed, hideTimelineCommunityGuide: hide} = guided;
  const isVisible = isShow && !isCommunityGuideShowed;
  const hideOnUnmount = useRef<() => void>(undefined);
  useEffect(() => {
    hideOnUnmount.current = isVisible ? () => hide() : undefined;
  });
  // closing the page also counts as having seen the tip
  useEffect(() => () => hideOnUnmount.current?.(), []);
  if (!isVisible) return null;
  return (
    <Bobbing style={[styles.tip, {bottom}]}>
      <TouchButton onPress={() => hide()} style={styles.bubble}>
        <Image source={LightBlack} style={styles.light} />
        <Text style={styles.text}>你关注的社区，有新的内容会提醒哦</Text>
      </TouchButton>
      <Image source={DataTriangleDown} style={styles.triangle} />
    </Bobbing>
  );
}

/** Explains once what the shortcuts to communities are for. */
export const CommunityGuideTip = (own: CommunityGuideTipProps) => <Container spec={guide} component={Tip} {...own} />;

const styles = StyleSheet.create({
  tip: {position: 'absolute', left: 15, zIndex: 10},
  bubble: {
    height: 40,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 14,
    borderRadius: 20,
    backgroundColor: Colors.yellowD8,
  },
  light: {width: 20, height: 20},
  text: {fontSize: Sizes.font13, color: Colors.mainTextColor},
  triangle: {width: 15, height: 8, marginTop: -1, marginLeft: 30},
});
