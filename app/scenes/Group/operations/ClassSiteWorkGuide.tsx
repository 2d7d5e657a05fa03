import {useEffect} from 'react';
import {StyleSheet} from 'react-native';
import {GuideBubble} from '@/app/components/GuideBubble';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {hideClassSiteWorkGuideGuide} from '@/app/services/guide/guideActions';
import {isClassSiteWorkShowed} from '@/app/services/guide/guideSelectors';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';

interface GuideProps {
  isShow: boolean;
}

const workGuide = {
  props: state => ({isGuideShowed: isClassSiteWorkShowed(state)}),
  actions: {hideClassSiteWorkGuideGuide},
} satisfies ContainerSpec<GuideProps>;

/** Shows the members of a class once where to find the homework that they have handed in. */
export const ClassSiteWorkGuide = (props: GuideProps) => (
  <Container spec={workGuide} component={WorkGuide} {...props} />
);

const WorkGuide = ({
  isShow,
  isGuideShowed,
  hideClassSiteWorkGuideGuide: hide,
}: GuideProps & ProvidedProps<typeof workGuide>) => (isShow && !isGuideShowed ? <Bubble hide={hide} /> : null);

function Bubble({hide}: {hide: () => unknown}) {
  // leaving the page also counts as seen
  useEffect(() => () => void hide(), [hide]);
  return (
    <GuideBubble
      title="你交的作业在这里哟"
      text={'只有投稿到社区才出现在最新\n列表中'}
      arrowOffset={PAGE_WIDTH / 2 - 69 - RIGHT}
      onPress={hide}
      style={styles.guide}
    />
  );
}

const RIGHT = 15;

const styles = StyleSheet.create({guide: {right: RIGHT, bottom: 86, zIndex: 1}});
