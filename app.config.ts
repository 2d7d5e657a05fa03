import type {ExpoConfig} from 'expo/config';
import {AndroidConfig, CodeGenerator, withAndroidManifest, withMainActivity} from 'expo/config-plugins';
import {version} from './package.json';
// throws if `version` is missing, because native projects would get a default version instead
import './scripts/lib/version';

const BLUE = '#2B95FE';
const picture = (name: string) => `./app/img/launcher/${name}.png`;

// Reasons that iPhones show when the app requests a permission. Some permissions are never requested, but without a
// text here their modules would add an English one.
const ALBUM = '选择图片需要访问你的相册';
const NEARBY = '用于推荐你附近的学校';

const config: ExpoConfig = {
  name: 'WEXA',
  slug: 'wexa',
  scheme: 'appwexa',
  version,
  orientation: 'portrait',
  userInterfaceStyle: 'light',
  platforms: ['android', 'ios', 'web'],
  icon: picture('icon'),
  android: {
    package: 'com.wexa.app',
    adaptiveIcon: {
      foregroundImage: picture('icon_sign'),
      backgroundImage: picture('icon_ground'),
      monochromeImage: picture('icon_sign'),
    },
    // without this file, Android phones receive no push notices
    googleServicesFile: process.env.GOOGLE_SERVICES_FILE,
    // Modules request these permissions, but the app doesn't need them: the system's picker returns single pictures,
    // and an approximate position is enough to find schools nearby.
    blockedPermissions: [
      'android.permission.ACCESS_FINE_LOCATION',
      'android.permission.READ_MEDIA_VISUAL_USER_SELECTED',
      'android.permission.SYSTEM_ALERT_WINDOW',
    ],
  },
  ios: {
    bundleIdentifier: 'com.wexa.app',
    supportsTablet: false,
    // iOS shows the system's own menus only in the languages that are listed here
    infoPlist: {CFBundleDevelopmentRegion: 'zh-Hans', CFBundleLocalizations: ['zh-Hans']},
  },
  web: {
    bundler: 'metro',
    output: 'single',
    lang: 'zh-CN',
    name: 'WEXA',
    themeColor: BLUE,
    favicon: picture('favicon'),
  },
  plugins: [
    'expo-asset',
    ['expo-secure-store', {faceIDPermission: '用于保护你的登录信息'}],
    'expo-sqlite',
    ['expo-notifications', {icon: picture('notice'), color: BLUE}],
    ['expo-splash-screen', {image: picture('launch_sign'), imageWidth: 106, backgroundColor: BLUE}],
    [
      'expo-image-picker',
      {photosPermission: ALBUM, cameraPermission: '拍照需要使用你的相机', microphonePermission: false},
    ],
    // without `granularPermissions: []`, Android asks for access to all pictures, videos and audio files
    [
      'expo-media-library',
      {photosPermission: ALBUM, savePhotosPermission: '保存图片需要访问你的相册', granularPermissions: []},
    ],
    [
      'expo-location',
      {
        locationWhenInUsePermission: NEARBY,
        locationAlwaysAndWhenInUsePermission: NEARBY,
        locationAlwaysPermission: NEARBY,
        motionUsagePermission: NEARBY,
      },
    ],
  ],
};

const KEEPS_UPRIGHT = 'android.window.PROPERTY_COMPAT_ALLOW_RESTRICTED_RESIZABILITY';

// Since Android 16, tablets ignore `orientation` unless this property is set. Pages can't be rotated, because they keep
// the width that they had at the start.
const upright = withAndroidManifest(config, native => {
  const application = AndroidConfig.Manifest.getMainApplicationOrThrow(native.modResults);
  const property = [{$: {'android:name': KEEPS_UPRIGHT, 'android:value': 'true'}}];
  Object.assign(application, {property});
  return native;
});

// Android passes an old link again when the user returns through the list of recent apps, or after the system has ended
// the app: `ON_CREATE` removes this link. `ON_NEW_INTENT` stores a link that arrives while the app is still starting.
const ON_CREATE = `    val isFromHistory = (intent.flags and android.content.Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0
    if (savedInstanceState != null || isFromHistory) intent.data = null`;
const ON_NEW_INTENT = `  override fun onNewIntent(intent: android.content.Intent) {
    super.onNewIntent(intent)
    setIntent(intent)
  }`;

export default withMainActivity(upright, native => {
  const insert = (tag: string, newSrc: string, anchor: RegExp, offset: number) => {
    const src = native.modResults.contents;
    native.modResults.contents = CodeGenerator.mergeContents({
      src,
      tag,
      newSrc,
      anchor,
      offset,
      comment: '//',
    }).contents;
  };
  insert('followed-link', ON_CREATE, /super\.onCreate\(/, 0);
  insert('next-link', ON_NEW_INTENT, /class MainActivity/, 1);
  return native;
});
