import type {ExpoConfig} from 'expo/config';
import {AndroidConfig, CodeGenerator, withAndroidManifest, withMainActivity} from 'expo/config-plugins';
import {version} from './package.json';
// refuses a missing version, in place of which native projects would get one that nobody chose
import './scripts/lib/version';

const BLUE = '#2B95FE';
const picture = (name: string) => `./app/img/launcher/${name}.png`;

// The reasons that iPhones show with a question. Some are never asked; without one the modules say theirs in English.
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
    // without it there are no push notices
    googleServicesFile: process.env.GOOGLE_SERVICES_FILE,
    // modules bring these along, and nothing needs them: the system's own picker hands us single pictures, and a school
    // is looked for in its area
    blockedPermissions: [
      'android.permission.ACCESS_FINE_LOCATION',
      'android.permission.READ_MEDIA_VISUAL_USER_SELECTED',
      'android.permission.SYSTEM_ALERT_WINDOW',
    ],
  },
  ios: {
    bundleIdentifier: 'com.wexa.app',
    supportsTablet: false,
    // the system's own menus speak the languages that are named here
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
    // without this line it asks for all pictures, films and sounds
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

// Since Android 16 tablets turn also what is upright, and pages keep the width that they began with.
const upright = withAndroidManifest(config, native => {
  const application = AndroidConfig.Manifest.getMainApplicationOrThrow(native.modResults);
  const property = [{$: {'android:name': KEEPS_UPRIGHT, 'android:value': 'true'}}];
  Object.assign(application, {property});
  return native;
});

// Whoever comes back from the list of recent applications has followed the link that launched it. One that comes while
// the application is starting again takes its place.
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
