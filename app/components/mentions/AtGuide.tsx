import {useEffect, useRef} from 'react';
import {StyleSheet} from 'react-native';
import {getStore} from '@/app/services/currentStore';
import {
  hideActivityDetailAtGuide,
  hideFeedDetailAtGuide,
  hideFeedReviewAtGuide,
  hideForwardEditAtGuide,
  hideTimelineDetailAtGuide,
} from '@/app/services/guide/guideActions';
import {
  isActivityDetailAtGuideShowed,
  isFeedDetailAtGuideShowed,
  isFeedReviewAtGuideShowed,
  isForwardEditAtGuideShowed,
  isTimelineDetailAtGuideShowed,
} from '@/app/services/guide/guideSelectors';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {GuideBubble} from '../GuideBubble';

const guides = {
  feedDetail: {isShowed: isFeedDetailAtGuideShowed, hide: hideFeedDetailAtGuide},
  timelineDetail: {isShowed: isTimelineDetailAtGuideShowed, hide: hideTimelineDetailAtGuide},
  activityDetail: {isShowed: isActivityDetailAtGuideShowed, hide: hideActivityDetailAtGuide},
  feedReview: {isShowed: isFeedReviewAtGuideShowed, hide: hideFeedReviewAtGuide},
  forwardEdit: {isShowed: isForwardEditAtGuideShowed, hide: hideForwardEditAtGuide},
};

/** The page on which the hint is shown once. */
export type AtGuideType = keyof typeof guides;

/** Call this when the user presses the button for mentions: he doesn't need the hint any more. */
export function markAtGuideSeen(type: AtGuideType) {
  const {dispatch, getState} = getStore();
  if (!guides[type].isShowed(getState())) dispatch(guides[type].hide());
}

interface AtGuideProps {
  isShow: boolean;
  /** Set while the button is hidden or the hint would cover a text. An invisible hint doesn't count as seen. */
  isHidden?: boolean;
  /** The distance of the arrow's tip from the bottom of the container. */
  bottom?: number;
}

interface OfPage {
  guideType: AtGuideType;
}

const guide = {
  props: (state, {guideType}) => ({isAtGuideShowed: guides[guideType].isShowed(state)}),
  methods: (dispatch, own) => ({hideAtGuide: () => void dispatch(guides[own().guideType].hide())}),
} satisfies ContainerSpec<OfPage>;

/** A hint at the button for mentions. It counts as seen when the user presses it, or sees it and leaves the page. */
const AtGuide = (own: AtGuideProps & OfPage) => <Container spec={guide} component={AtGuideView} {...own} />;

function AtGuideView({
  isShow,
  isHidden,
  bottom = 50,
  isAtGuideShowed,
  hideAtGuide,
}: AtGuideProps & ProvidedProps<typeof guide>) {
  const isVisible = isShow && !isAtGuideShowed;
  const wasDrawn = useRef(false);
  const leave = useRef<() => void>(undefined);
  useEffect(() => {
    wasDrawn.current ||= isVisible && !isHidden;
    leave.current = isVisible && wasDrawn.current ? hideAtGuide : undefined;
  });
  useEffect(() => () => leave.current?.(), []);
  if (!isVisible || isHidden) return null;
  return (
    <GuideBubble
      isLeft
      title="传说中的@功能"
      text="提醒一下你关注的好友"
      arrowOffset={21}
      onPress={hideAtGuide}
      style={[styles.place, {bottom}]}
    />
  );
}

export const FeedDetailAtGuide = (props: AtGuideProps) => <AtGuide guideType="feedDetail" {...props} />;
export const TimelineDetailAtGuide = (props: AtGuideProps) => <AtGuide guideType="timelineDetail" {...props} />;
export const ActivityDetailAtGuide = (props: AtGuideProps) => <AtGuide guideType="activityDetail" {...props} />;
export const ForwardEditAtGuide = (props: AtGuideProps) => <AtGuide guideType="forwardEdit" {...props} />;
/** The hint about mentions on the page for writing a review. */
export const AtMentionGuide = (props: AtGuideProps) => <AtGuide guideType="feedReview" {...props} />;

const styles = StyleSheet.create({place: {zIndex: 1000}});
