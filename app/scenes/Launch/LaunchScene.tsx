import {useEffect, useState} from 'react';
import {Animated, Image, StyleSheet, View} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {PRELOAD_PAGE_ID} from '@/app/environment';
import {Airplane, Text as Slogan, SplashLogo, SplashLogoBg} from '@/app/img';
import {isBrowser, osName} from '@/app/platform/os';
import {askPushToken, pushGetInstallId} from '@/app/platform/push';
import {hideSplash} from '@/app/platform/splash';
import {open, setStatusBar} from '@/app/router';
import {collectStatDatas} from '@/app/services/analytics';
import {getPersistence} from '@/app/services/currentStore';
import {LocalStorage} from '@/app/services/LocalStorage';
import {getLocationInfo, locationInfo} from '@/app/services/location';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {withTimeout} from '@/packages/common/withTimeout';
import {updateDeviceToken} from '@/packages/messaging/actions/deviceToken';

const launch = {
  props: state => ({locationInfo: locationInfo(state)}),
  actions: {getLocationInfo, updateDeviceToken},
} satisfies ContainerSpec;

type Props = ProvidedProps<typeof launch>;

const FADE_IN = 2000;
const TOKEN_AFTER = 1000;
const HOME_AFTER = 3000;
const PATIENCE = 15_000;
const HOME_PAGE = 10101;
const LOCATION = 10102;

const loadAchvDataApi = () => import('@/app/services/AchvDataApi');
const ignore = () => undefined;

function LaunchView(props: Props) {
  const [opacity] = useState(() => new Animated.Value(0));

  // runs once; what it starts continues after this scene has closed
  // biome-ignore lint/correctness/useExhaustiveDependencies: uses the props of the first render
  useEffect(() => {
    setStatusBar({isHide: true});
    Animated.timing(opacity, {toValue: 1, duration: FADE_IN, useNativeDriver: !isBrowser}).start();
    hideSplash();
    reportLaunch(props);
    setTimeout(() => bindPushToken(props), TOKEN_AFTER);
    preload(PRELOAD_PAGE_ID.RECOMMEND_INDEX_VIEW, async () =>
      (await loadAchvDataApi()).fetchFindIndexAchvData({noCache: true}),
    );
    preload(PRELOAD_PAGE_ID.CAMPUS_SQUARE_VIEW, async () =>
      (await loadAchvDataApi()).fetchCampusSquareAchvData({noCache: true}),
    );
    setTimeout(openHome, HOME_AFTER);
  }, []);

  return (
    <View style={styles.page}>
      <Image source={SplashLogoBg} resizeMode="cover" style={styles.background} />
      <View style={{flex: 22}} />
      <Animated.Image source={Slogan} style={{opacity}} />
      <View style={{flex: 5}} />
      <Animated.Image source={Airplane} style={{opacity}} />
      <View style={{flex: 21}} />
      <Animated.Image source={SplashLogo} style={{opacity}} />
      <View style={{flex: 17}} />
    </View>
  );
}

/** Opens the home tabs when the session is restored, because until then signed-in users would appear signed out. */
async function openHome() {
  await withTimeout(getPersistence().restored, PATIENCE);
  open('HOME_TABS', {type: 'reset', code: HOME_PAGE});
}

function reportLaunch(props: Props) {
  if (osName === 'android') {
    props
      .getLocationInfo()
      .then(found => {
        const location = found ?? props.locationInfo;
        if (location) collectStatDatas({event: '获取定位', attr: {code: LOCATION, locationInfo: location}});
      })
      .catch(ignore);
  }
  collectStatDatas({event: '首页uv', attr: {code: HOME_PAGE}});
}

/**
 * Waits for the restored session: without a signed-in user, `updateDeviceToken` would unbind the token, and push
 * notifications would stop.
 */
async function bindPushToken(props: Props) {
  await getPersistence().restored;
  const bind = (deviceToken: string) => props.updateDeviceToken({deviceToken, platform: osName});
  if (osName === 'android') pushGetInstallId(bind);
  else askPushToken().then(token => token && bind(token), ignore);
}

/** Caches the data of a page for its first opening, unless there is a cached value. */
function preload(key: string, fetchData: () => Promise<unknown>) {
  LocalStorage.getObjData({
    key,
    callback: (_error, kept) => {
      if (!kept) fetchData().then(value => LocalStorage.saveObjData({key, value}), ignore);
    },
  });
}

const LaunchScene = () => <Container spec={launch} component={LaunchView} />;
export default LaunchScene;

const styles = StyleSheet.create({
  page: {flex: 1, alignItems: 'center', backgroundColor: Colors.mainColor},
  // covers Android's navigation bar too, which the page's dimensions leave out
  background: {position: 'absolute', width: '100%', height: '100%'},
});
