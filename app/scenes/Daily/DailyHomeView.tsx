import {useEffect, useRef, useState} from 'react';
import {Image, type LayoutChangeEvent, type ScrollView, StyleSheet, Text, View} from 'react-native';
import {RefreshScrollView} from '@/app/components/lists/RefreshScrollView';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {TouchButton, type TouchButtonHandle} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {HomeCalendarSmall} from '@/app/img';
import {ShareSDKManager} from '@/app/platform/nativeModules';
import {osName} from '@/app/platform/os';
import {open} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import type {DailyHomeProvidedProps, FetchDaily} from './DailyHomeContainer';
import {DailyListContentView} from './DailyListContentView';
import {DailyPlaceholder} from './DailyPlaceholder';
import {fetchDailyUserOrColumnFollowStatus} from './dailyFollows';

interface DailyHomeViewProps extends Omit<DailyHomeProvidedProps, 'loginSessionKey' | 'fetchDailyByDate'> {
  /** There are older issues. */
  more: boolean;
  fetchDailyByDate: FetchDaily;
}

const DOUBLE_PRESS = 800;

/** The newest issue. The user can load older ones below it, one by one. */
export function DailyHomeView(props: DailyHomeViewProps) {
  const {dailys, activeUserId, userInfo, more, fetchDailyByDate, fetchUserFollowStatus, updateThirdAppInstalledAction} =
    props;
  const scrollView = useRef<ScrollView>(null);
  const {offset, isAway, onScrollY, placeOf} = useNearby();
  const pressedAt = useRef(0);

  const refresh = async () => {
    const answer = await fetchDailyByDate({type: 'refresh'});
    fetchDailyUserOrColumnFollowStatus(answer, fetchUserFollowStatus);
  };
  const {state, reload} = useFirstLoad(refresh, {});
  useEffect(() => {
    if (osName !== 'ios') return;
    ShareSDKManager.isInstallQQOrWeChat((_error, thirdAppInstalled) =>
      updateThirdAppInstalledAction({thirdAppInstalled}),
    );
  }, [updateThirdAppInstalledAction]);

  const loadBefore = async (button: TouchButtonHandle) => {
    if (!more) return;
    button.handleLoading(true);
    const result = await outcome(fetchDailyByDate, {type: 'loadBefore'});
    button.handleLoading(false);
    if (!result.ok || result.value.data.length !== 1) return;
    fetchDailyUserOrColumnFollowStatus(result.value, fetchUserFollowStatus);
    // wait until the new issue is rendered
    setTimeout(() => {
      scrollView.current?.scrollTo({y: offset.current + PAGE_HEIGHT - NAV_BAR_HEIGHT, animated: true});
    }, 10);
  };
  const onTitlePress = () => {
    if (Date.now() - pressedAt.current > DOUBLE_PRESS) pressedAt.current = Date.now();
    else scrollView.current?.scrollTo({y: 0, animated: true});
  };

  return (
    <View style={styles.page}>
      <RefreshScrollView
        refreshDatas={refresh}
        onScrollY={onScrollY}
        refScrollView={view => {
          scrollView.current = view;
        }}
      >
        {dailys.map((dailyData, index) => (
          <View key={dailyData.objectId} onLayout={placeOf(index)}>
            <DailyListContentView
              dailyData={dailyData}
              isLast={index === dailys.length - 1}
              isAway={isAway(index)}
              activeUserId={activeUserId}
              userInfo={userInfo}
            />
          </View>
        ))}
        {dailys.length ? (
          <Footer more={more} onPress={loadBefore} />
        ) : (
          <DailyPlaceholder state={state} reload={reload} />
        )}
      </RefreshScrollView>
      <NavBar
        title="日报"
        showLeftImage
        centerEvent={osName === 'android' ? onTitlePress : undefined}
        showRightText
        rightText="查看往期"
        rightTextStyle={styles.past}
        clickWidth={80}
        rightClickEvent={() => open('ROUNDTRIPDAILY_VIEW')}
      />
    </View>
  );
}

interface FooterProps {
  more: boolean;
  onPress: (button: TouchButtonHandle) => void;
}

const Footer = ({more, onPress}: FooterProps) => (
  <TouchButton changeOpacity analPayload={nextEvent} onPress={onPress} style={styles.footer}>
    <Image source={HomeCalendarSmall} />
    <Text style={styles.footerText}>{more ? '点击查看上一期' : '已经到底了'}</Text>
  </TouchButton>
);

const nextEvent = {event: '日报点击下一期', code: ''};

/** Finds the issues that are at most a screen away from the visible part. */
function useNearby() {
  const offset = useRef(0);
  const places = useRef<{y: number; height: number}[]>([]);
  const [[first, last], setNear] = useState([0, 0]);

  const watch = () => {
    const isNear = ({y, height}: {y: number; height: number}) =>
      y + height > offset.current - PAGE_HEIGHT && y < offset.current + 2 * PAGE_HEIGHT;
    const near: [number, number] = [places.current.findIndex(isNear), places.current.findLastIndex(isNear)];
    setNear(old => (String(old) === String(near) ? old : near));
  };
  return {
    offset,
    isAway: (index: number) => index < first || index > last,
    onScrollY(y: number) {
      offset.current = y;
      watch();
    },
    placeOf:
      (index: number) =>
      ({nativeEvent}: LayoutChangeEvent) => {
        // in a browser the height is 0 while another page covers this one
        if (!nativeEvent.layout.height) return;
        places.current[index] = nativeEvent.layout;
        watch();
      },
  };
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
  past: {color: Colors.mainColor, fontSize: Sizes.font14},
  footer: {
    height: 50 + PAGE_PADDING_BOTTOM,
    paddingBottom: PAGE_PADDING_BOTTOM,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    backgroundColor: Colors.white,
  },
  footerText: {fontSize: Sizes.font14, color: Colors.text75},
});
