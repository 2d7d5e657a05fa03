import type {ExpoConfig} from 'expo/config';

const config: ExpoConfig = {
  name: 'WEXA',
  slug: 'wexa',
  scheme: 'appwexa',
  version: '4.2.1',
  orientation: 'portrait',
  userInterfaceStyle: 'light',
  platforms: ['android', 'ios', 'web'],
  android: {package: 'com.wexa.app'},
  ios: {bundleIdentifier: 'com.wexa.app', supportsTablet: false},
  web: {bundler: 'metro', output: 'single', lang: 'zh-CN', name: 'WEXA'},
  plugins: [
    'expo-asset',
    'expo-secure-store',
    'expo-sqlite',
    'expo-audio',
    'expo-notifications',
    'expo-splash-screen',
    ['expo-image-picker', {photosPermission: '选择图片需要访问你的相册', cameraPermission: '拍照需要使用你的相机'}],
    ['expo-media-library', {savePhotosPermission: '保存图片需要访问你的相册'}],
    ['expo-location', {locationWhenInUsePermission: '用于推荐你附近的学校'}],
  ],
};

export default config;
