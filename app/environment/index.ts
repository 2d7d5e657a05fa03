import {localBackend} from '@/app/platform/origin';

/**
 * Settings of the build. The bundler only inserts an `EXPO_PUBLIC_` variable where its name is written in full, so a
 * loop can't read them. Without settings, everything uses the local backend.
 */
const settings = {
  version: process.env.EXPO_PUBLIC_VERSION,
  appEnv: process.env.EXPO_PUBLIC_APP_ENV,
  appId: process.env.EXPO_PUBLIC_APP_ID,
  appKey: process.env.EXPO_PUBLIC_APP_KEY,
  serverURL: process.env.EXPO_PUBLIC_SERVER_URL,
  systemConvId: process.env.EXPO_PUBLIC_SYSTEM_CONV_ID,
  statApiHost: process.env.EXPO_PUBLIC_STAT_HOST,
  webHost: process.env.EXPO_PUBLIC_WEB_HOST,
  cdnHost: process.env.EXPO_PUBLIC_CDN_HOST,
  sharePicture: process.env.EXPO_PUBLIC_SHARE_PICTURE,
  shopHost: process.env.EXPO_PUBLIC_SHOP_HOST,
  shopMiniApp: process.env.EXPO_PUBLIC_SHOP_MINI_APP,
  shopPath: process.env.EXPO_PUBLIC_SHOP_PATH,
  mainColumnId: process.env.EXPO_PUBLIC_MAIN_COLUMN_ID,
  mainColumnUser: process.env.EXPO_PUBLIC_MAIN_COLUMN_USER,
  walletHelpId: process.env.EXPO_PUBLIC_WALLET_HELP_ID,
  mileageHelpId: process.env.EXPO_PUBLIC_MILEAGE_HELP_ID,
  pointsHelpId: process.env.EXPO_PUBLIC_POINTS_HELP_ID,
  starsHelpId: process.env.EXPO_PUBLIC_STARS_HELP_ID,
  livenessHelpId: process.env.EXPO_PUBLIC_LIVENESS_HELP_ID,
  campusGuideHost: process.env.EXPO_PUBLIC_CAMPUS_GUIDE_HOST,
  appStoreHost: process.env.EXPO_PUBLIC_APP_STORE_HOST,
  appStoreId: process.env.EXPO_PUBLIC_APP_STORE_ID,
  androidId: process.env.EXPO_PUBLIC_ANDROID_ID,
  crashDsn: process.env.EXPO_PUBLIC_CRASH_DSN,
  defaultPassword: process.env.EXPO_PUBLIC_DEFAULT_PASSWORD,
  geocodingUrl: process.env.EXPO_PUBLIC_GEOCODING_URL,
  geocodingKey: process.env.EXPO_PUBLIC_GEOCODING_KEY,
};

/** The version in package.json, which every build sets. */
export const APPVERSION = settings.version!;
export const appEnv: string = settings.appEnv || 'prod';

const KNOWN_ENVS = ['prod', 'staging', 'preload'];
const envName = KNOWN_ENVS.includes(appEnv) ? appEnv : 'dev';
const serverURL = (settings.serverURL || localBackend).replace(/\/$/, '');

/** The backend application's settings. */
export const LEAN = {
  appId: settings.appId || 'local',
  appKey: settings.appKey || 'local',
  serverURL,
  systemConvId: settings.systemConvId || '000000000000000000000000',
  statApiHost: settings.statApiHost || serverURL,
};

export const PERSIST_KEY_PREFIX = `wexa_${envName}:`;
export const LOCAL_STORAGE_PREFIX = `wexa_local_storage_${envName}:`;

const localHost = serverURL.replace(/^https?:\/\//, '');
const webHost = settings.webHost || localHost;
const shopHost = settings.shopHost || 'shop.invalid';
const hosts = envName === 'prod' ? [webHost, `www.${webHost}`] : [webHost];
const addresses = (scheme: string, names: string[]) => names.map(host => `${scheme}://${host}/`);

/** Addresses of our own pages. Only these pages may learn who is signed in. */
export const OWN_PAGES: readonly string[] = [...addresses('http', hosts), ...addresses('https', hosts)];

/** Addresses that a link may open inside the app: our own pages, and those of the outside shop. */
export const WEB_WHITE_LIST: readonly string[] = [
  ...OWN_PAGES,
  ...addresses('http', [shopHost]),
  ...addresses('https', [shopHost]),
];

export const WEB_WEXA_URL = settings.webHost
  ? `https://${envName === 'prod' ? 'www.' : ''}${settings.webHost}/`
  : `${serverURL}/`;
export const WEB_CDN_URL = `${settings.cdnHost ? `https://${settings.cdnHost}` : serverURL}/${envName}/`;

/** Shown with shared content that has no picture of its own. */
export const SHARE_PICTURE = settings.sharePicture || `${serverURL}/pictures/cover/WEXA.png`;

/** The WeChat mini program of the external shop. Empty if none is configured. */
export const MINI_APP_VOVOD_ID = settings.shopMiniApp || '';
/** The paths of our shop's pages begin with this. */
export const SHOP_PATH = settings.shopPath || '/shop';

/** Keys in `LocalStorage` for the data of the pages that the launch view preloads. */
export const PRELOAD_PAGE_ID = {
  CAMPUS_SQUARE_VIEW: 'CAMPUS_SQUARE_VIEW',
  RECOMMEND_INDEX_VIEW: 'RECOMMEND_INDEX_VIEW',
} as const;

/** The column that the find page shows until the configuration arrives. */
export const MAIN_COLUMN = {
  groupId: settings.mainColumnId || '000000000000000000000001',
  abstUser: settings.mainColumnUser || '000000000000000000000002',
};

/** Ids of the help articles, by topic. The defaults are articles of the local backend. */
export const HELP_ARTICLES = {
  wallet: settings.walletHelpId || 'b2c96646d03becf4bd7db6b4',
  mileage: settings.mileageHelpId || 'f25542318ebda8c2d6877ed5',
  points: settings.pointsHelpId || '8fb364482de6e8a289e9a393',
  stars: settings.starsHelpId || 'c9c90d3d8d50f2bd234602dd',
  liveness: settings.livenessHelpId || 'ca7e99c77814bc2cc1964962',
};

/** The web page where users apply to look after a school. All environments use the same one. */
export const CAMPUS_GUIDE_URL = `${settings.campusGuideHost ? `https://${settings.campusGuideHost}` : serverURL}/campus/guide?hidden=1`;

const REVIEWS = '/WebObjects/MZStore.woa/wa/viewContentsUserReviews';
const REVIEW_QUERY = 'mt=8&onlyLatestVersion=true&pageNumber=0&sortOrdering=1&type=Purple+Software&id=';

/** Where the app can be rated. */
export const APP_STORE_URLS = {
  iosReviews: `itms-apps://${settings.appStoreHost || 'store.invalid'}${REVIEWS}?${REVIEW_QUERY}${settings.appStoreId || ''}`,
  androidPage: `market://details?id=${settings.androidId || 'com.wexa.app'}`,
};

export const CRASH_DSN = settings.crashDsn || undefined;

/**
 * The first password of accounts that were created through another app, such as WeChat. The backend sets it when the
 * user adds a phone number, and a message then shows it to the user.
 */
export const DEFAULT_PASSWORD = settings.defaultPassword || '';

export const GEOCODING = {
  url: (settings.geocodingUrl || serverURL).replace(/\/$/, ''),
  key: settings.geocodingKey || 'local',
};
