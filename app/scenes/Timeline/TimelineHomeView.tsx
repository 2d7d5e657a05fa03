import {type Ref, useEffect, useState} from 'react';
import {StyleSheet} from 'react-native';
import {RefreshScrollView} from '@/app/components/lists/RefreshScrollView';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {Colors} from '@/app/constants/Theme';
import {WEB_WEXA_URL} from '@/app/environment';
import {open, useIsShowing} from '@/app/router';
import {getPersistence} from '@/app/services/currentStore';
import {hideDynamicLetterGuide, setIsJustRegister} from '@/app/services/guide/guideActions';
import {getIsRegister, isDynamicLetterShowed} from '@/app/services/guide/guideSelectors';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {fetchUserAchvDatas} from '@/packages/user/actions/social';
import {fetchDailyByDate} from '../Daily/data/dailyActions';
import {FollowTimeline, type FollowTimelineHandle} from './FollowTimeline';
import {TimelineHeaderContainer} from './TimelineHeaderContainer';
import {TimelineHeaderView} from './TimelineHeaderView';

interface TimelineHomeProps {
  tabLabel: string;
  activeUserId?: string;
  onReadFollowFeed: () => void;
  /** The handle of the timeline. Missing while nobody is signed in, because visitors see no timeline. */
  ref?: Ref<FollowTimelineHandle>;
}

const home = {
  props: state => ({isJustRegister: getIsRegister(state), isLetterShowed: isDynamicLetterShowed(state)}),
  actions: {hideDynamicLetterGuide, setIsJustRegister, fetchDailyByDate, fetchUserAchvDatas},
} satisfies ContainerSpec<TimelineHomeProps>;

function HomeView(props: TimelineHomeProps & ProvidedProps<typeof home>) {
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

type Guides = ProvidedProps<typeof home>;

/**
 * Shows a letter on the first visit. It waits for the restored state, which tells whether the user has seen it before.
 */
function useLetter({isLetterShowed, hideDynamicLetterGuide: hide}: Guides) {
  const [isKnown, setKnown] = useState(false);
  // if a link has opened another page, the letter waits until the user returns
  const isShowing = useIsShowing();
  useEffect(() => {
    getPersistence().restored.then(() => setKnown(true));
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
      // the registration page may still be closing, which would close the card too
      staysOnPageChange: true,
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

/** The user's timeline. Visitors see only its header. */
export const TimelineHomeView = (own: TimelineHomeProps) => <Container spec={home} component={HomeView} {...own} />;

const styles = StyleSheet.create({page: {flex: 1, backgroundColor: Colors.bgColor}});
