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
import {getSaving} from '@/app/services/currentStore';
import {LocalStorage} from '@/app/services/LocalStorage';
import {getLocationInfo, locationInfo} from '@/app/services/location';
import {Container, type ContainerSpec, type GivenBy} from '@/packages/common/Container';
import {withPatience} from '@/packages/common/withPatience';
import {updateDeviceToken} from '@/packages/messaging/actions/deviceToken';

const launch = {
  props: state => ({locationInfo: locationInfo(state)}),
  actions: {getLocationInfo, updateDeviceToken},
} satisfies ContainerSpec;

type Props = GivenBy<typeof launch>;

const FADE_IN = 2000;
const TOKEN_AFTER = 1000;
const HAND_OVER_AFTER = 3000;
const PATIENCE = 15_000;
const HOME_PAGE = 10101;
const LOCATION = 10102;

const blocks = () => import('@/app/services/AchvDataApi');
const ignore = () => undefined;

function LaunchView(props: Props) {
  const [opacity] = useState(() => new Animated.Value(0));

  // once, when the view stands; what it starts goes on after the view has gone
  // biome-ignore lint/correctness/useExhaustiveDependencies: the props of the first moment are meant
  useEffect(() => {
    setStatusBar({isHide: true});
    Animated.timing(opacity, {toValue: 1, duration: FADE_IN, useNativeDriver: !isBrowser}).start();
    hideSplash();
    reportLaunch(props);
    setTimeout(() => bindPushToken(props), TOKEN_AFTER);
    preload(PRELOAD_PAGE_ID.RECOMMEND_INDEX_VIEW, async () => (await blocks()).fetchFindIndexAchvData({noCache: true}));
    preload(PRELOAD_PAGE_ID.CAMPUS_SQUARE_VIEW, async () =>
      (await blocks()).fetchCampusSquareAchvData({noCache: true}),
    );
    setTimeout(handOver, HAND_OVER_AFTER);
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

/** Members mustn't look signed out: a slow device gets some more seconds to remember who is here. */
async function handOver() {
  await withPatience(getSaving().restored, PATIENCE);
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

/** Not before it is known who is signed in: nobody's token is freed. */
async function bindPushToken(props: Props) {
  await getSaving().restored;
  const bind = (deviceToken: string) => props.updateDeviceToken({deviceToken, platform: osName});
  if (osName === 'android') pushGetInstallId(bind);
  else askPushToken().then(token => token && bind(token), ignore);
}

/** Keeps the data of a page for its first opening, unless something is kept already. */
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
  // also under the system's keys, which the page's measures leave out
  background: {position: 'absolute', width: '100%', height: '100%'},
});
