import {type Ref, useEffect, useState} from 'react';
import {StyleSheet} from 'react-native';
import {RefreshScrollView} from '@/app/components/lists/RefreshScrollView';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {Colors} from '@/app/constants/Theme';
import {WEB_WEXA_URL} from '@/app/environment';
import {open, useIsShowing} from '@/app/router';
import {getSaving} from '@/app/services/currentStore';
import {hideDynamicLetterGuide, setIsJustRegister} from '@/app/services/guide/guideActions';
import {getIsRegister, isDynamicLetterShowed} from '@/app/services/guide/guideSelectors';
import {Container, type ContainerSpec, type GivenBy} from '@/packages/common/Container';
import {fetchUserAchvDatas} from '@/packages/user/actions/social';
import {fetchDailyByDate} from '../Daily/data/dailyActions';
import {FollowTimeline, type FollowTimelineHandle} from './FollowTimeline';
import {TimelineHeaderContainer} from './TimelineHeaderContainer';
import {TimelineHeaderView} from './TimelineHeaderView';

interface TimelineHomeProps {
  tabLabel: string;
  activeUserId?: string;
  onReadFollowFeed: () => void;
  /** Of the timeline; there is none while nobody is logged in. */
  ref?: Ref<FollowTimelineHandle>;
}

const home = {
  props: state => ({isJustRegister: getIsRegister(state), isLetterShowed: isDynamicLetterShowed(state)}),
  actions: {hideDynamicLetterGuide, setIsJustRegister, fetchDailyByDate, fetchUserAchvDatas},
} satisfies ContainerSpec<TimelineHomeProps>;

function HomeView(props: TimelineHomeProps & GivenBy<typeof home>) {
  const {activeUserId, ref} = props;
  useLetter(props);
  useWelcome(props);
  if (activeUserId) return <FollowTimeline key={activeUserId} {...props} activeUserId={activeUserId} ref={ref} />;
  return (
    <RefreshScrollView disableRefreshControl style={styles.page}>
      <TimelineHeaderContainer component={TimelineHeaderView} />
    </RefreshScrollView>
  );
}

type Guides = GivenBy<typeof home>;

/** A letter to everybody who is here for the first time, once it is known who that is. */
function useLetter({isLetterShowed, hideDynamicLetterGuide: hide}: Guides) {
  const [isKnown, setKnown] = useState(false);
  // whoever comes by a link reads first what it leads to
  const isShowing = useIsShowing();
  useEffect(() => {
    getSaving().restored.then(() => setKnown(true));
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: when the page shows, not when the letter was read
  useEffect(() => {
    if (!isKnown || !isShowing || isLetterShowed) return;
    showGuidance({
      guidanceType: 'showDynamicLetter',
      modelStyle: {width: 288, height: 372, backgroundColor: Colors.trans},
      sureBtn() {
        hide();
        open('WEB_LINKING', {url: `${WEB_WEXA_URL}story`});
      },
      cancelEvent: () => void hide(),
    });
  }, [isKnown, isShowing]);
}

function useWelcome({isJustRegister, setIsJustRegister: set}: Guides) {
  useEffect(() => {
    if (!isJustRegister) return;
    showGuidance({
      // the page on which he registered is still closing
      outlivesPage: true,
      guidanceText: '恭喜你成为WEXA的一员 \n 快去完善资料认识更多有趣的小伙伴',
      nextText: '完善资料',
      imageType: 'PHOTO02',
      sureBtn() {
        set(false);
        open('EDIT_PROFILE_VIEW');
      },
      cancelEvent: () => void set(false),
    });
  }, [isJustRegister, set]);
}

/** What happens around the user; visitors see the head of it. */
export const TimelineHomeView = (own: TimelineHomeProps) => <Container spec={home} component={HomeView} {...own} />;

const styles = StyleSheet.create({page: {flex: 1, backgroundColor: Colors.bgColor}});
