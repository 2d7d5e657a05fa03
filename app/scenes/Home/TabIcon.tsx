import {useEffect, useLayoutEffect, useRef} from 'react';
import {Image, StyleSheet, View} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RedDot} from '@/app/components/RedDot';
import {TouchButton} from '@/app/components/TouchButton';
import {TabPublishBtn} from '@/app/img';
import {tabKeys} from '@/app/router/sceneKeys';
import {hideAppScore} from '@/app/services/guide/guideActions';
import {getAppScore} from '@/app/services/guide/guideSelectors';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {totalUnreadCount} from '@/packages/messaging/selectors/conversations';
import {clearFollowTimer, initialFollowInfoTimer} from '@/packages/user/actions/followPolling';
import {fetchUserDetailInfo} from '@/packages/user/actions/users';
import {
  activeUserId,
  getUserAchvDatas,
  getUserFollowInfoCount,
  getUserPermissions,
  havePostActivityArticlePerm,
  havePostSiteNotifyArticlePerm,
  userInfoById,
} from '@/packages/user/selectors';
import {homeTabs} from './homeTabs';
import {onTabIconPressed} from './onTabIconPressed';

interface TabIconProps {
  tabIndex: number;
  focused: boolean;
}

interface TabIconViewProps extends TabIconProps, ProvidedProps<typeof tabIcon> {}

function TabIconView(props: TabIconViewProps) {
  const {tabIndex, focused} = props;
  useFollowPolling(props);
  const latest = useRef(props);
  useLayoutEffect(() => {
    latest.current = props;
  });

  const tab = homeTabs[tabKeys[tabIndex]];
  const {name, icon, selectedIcon, redDotCount} = tab;
  const isPublish = !tab.isScene;
  const hasNews = redDotCount !== undefined && props[redDotCount] > 0;
  return (
    <TouchButton
      accessibilityRole={isPublish ? 'button' : 'tab'}
      accessibilityLabel={name}
      aria-selected={isPublish ? undefined : focused}
      changeOpacity={isPublish}
      customAnalPayload={isPublish ? {event: '发文-点击发文按钮'} : undefined}
      onPress={button => onTabIconPressed(tab, () => latest.current, button)}
      style={[styles.tab, isPublish && styles.raised]}
    >
      {isPublish && <Image source={TabPublishBtn} style={styles.ground} />}
      <View>
        <Image source={focused ? selectedIcon : icon} />
        {hasNews && <RedDot style={styles.dot} />}
      </View>
    </TouchButton>
  );
}

/** Polls for unread items while a user is signed in. Of the five tab icons, only one polls. */
function useFollowPolling({tabIndex, activeUserId: userId, initialTimer, clearTimer}: TabIconViewProps) {
  const isPolling = tabKeys[tabIndex] === 'DOCUMENT_INDEX' && Boolean(userId);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another user restarts the polling
  useEffect(() => {
    if (!isPolling) return;
    initialTimer();
    return clearTimer;
  }, [isPolling, userId, initialTimer, clearTimer]);
}

const tabIcon = {
  props: state => {
    const userId = activeUserId(state);
    const permissions = getUserPermissions(state, userId);
    return {
      activeUserId: userId,
      userInfo: userInfoById(state, userId),
      userAchvDatas: getUserAchvDatas(state, userId),
      followCount: getUserFollowInfoCount(state) ?? 0,
      unreadMsgCnt: totalUnreadCount(state, userId),
      havePostActivityArticlePerm: havePostActivityArticlePerm(permissions),
      havePostSiteNotifyArticlePerm: havePostSiteNotifyArticlePerm(permissions),
      appScore: getAppScore(state),
    };
  },
  actions: {initialTimer: initialFollowInfoTimer, clearTimer: clearFollowTimer, fetchUserDetailInfo, hideAppScore},
} satisfies ContainerSpec;

export const TabIcon = (own: TabIconProps) => <Container spec={tabIcon} component={TabIconView} {...own} />;

const HEIGHT = 50;

const styles = StyleSheet.create({
  tab: {width: PAGE_WIDTH / tabKeys.length, height: HEIGHT, alignItems: 'center', justifyContent: 'center'},
  raised: {top: -8},
  ground: {position: 'absolute', alignSelf: 'center', width: HEIGHT, height: HEIGHT},
  dot: {top: 0, right: -3},
});
