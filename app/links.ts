import {MINI_APP_VOVOD_ID, SHOP_PATH} from '@/app/environment';
import {open} from '@/app/router';
import {getOwnValue} from '@/packages/common/getOwnValue';
import {showToast} from './components/overlays/Toast';
import {calcuStatFromParam} from './constants/attribution';
import type {DeepLinkRoute} from './services/LinkRouter';

const author = {itemCnt: 5, type: 'RANK_USER'};

/** Rankings of users, by the beginning of their links: "/r/2-6" and "/r/2-6-5f1c" open the first ranking. */
const rankings = {
  '2-6': {...author, key: 'activeAuthors', rule: 'rankByArticleCount', title: '活跃作者'},
  '2-11': {...author, key: 'popularAuthors', rule: 'rankByLikeDegree', title: '人气作者'},
};

/** Pages of the shop. The key is the page's name in URLs, the value its path in the mini program. */
const shopPages: Record<string, string> = {
  imgtext_details: 'page/home/content/content_img_text/content_img_text',
  audio_details: 'page/home/content/content_audio/content_audio',
  video_details: 'page/home/content/content_video/content_video',
  columnist_detail: 'page/home/columnist/columnist',
};

const showLoadError = () => showToast({text: '网络错误'});

// imported when needed, because the first screen uses neither lists of groups nor sharing
const openHotColumns = () => import('./cells/strips/stripLists').then(lists => lists.openHotColumns(), showLoadError);
const openShop = (path?: string) =>
  import('./components/share/ShareService').then(
    ({ShareService}) => ShareService.openMiniProgram({userName: MINI_APP_VOVOD_ID, path}),
    showLoadError,
  );

function openRanking(config = '') {
  const found = Object.entries(rankings).find(([start]) => config.startsWith(start));
  if (found) open('DATA_LIST', {rankData: found[1]});
}

function openShopPage(query = '') {
  const [name] = query.split('?');
  const page = getOwnValue(shopPages, name);
  const path = page ? query.replace(name, page) : '';
  openShop(path);
}

const type = 'push';

/** A route such as "/feed/5f1c", which opens the scene of an object. `from` is the attribution code. */
const objectLink = (kind: string, show: (id: string, from: string) => void): DeepLinkRoute => ({
  path: `/${kind}/:id`,
  callBack: ({id, statFrom}) => show(id, calcuStatFromParam(kind, statFrom)),
});

/** The routes of links. The first one that matches is used. */
export const DeepLinkRoutes: DeepLinkRoute[] = [
  {path: '/', callBack: () => open('FIND_INDEX_HOME', {refreshToFindHomeIndex: {type: 'recommend'}})},
  objectLink('feed', (feedId, from) => open('FEED_DETAIL', {feedId, feedType: 'article', type, from})),
  objectLink('user', (userId, from) => open('PERSONAL_PROFILE', {userId, type, from})),
  objectLink('classSite', (groupId, from) => open('GROUP_DETAIL_VIEW', {groupId, groupType: 'classSite', type, from})),
  objectLink('school', (groupId, from) => open('CAMPUS_DETAIL', {groupId, type, from})),
  objectLink('column', (groupId, from) => open('GROUP_DETAIL_VIEW', {groupId, groupType: 'interest', type, from})),
  objectLink('plate', (groupId, from) => open('PLATE_HOME_VIEW', {groupId, type, from})),
  objectLink('activity', (groupId, from) =>
    open('ACTIVITY_PRACTICE_DETAILS', {groupId, groupType: 'activity', type, from}),
  ),
  {path: '/follow/recommend/columns', callBack: openHotColumns},
  {path: '/r/:config', callBack: ({config}) => openRanking(config)},
  {path: '/campus/square', callBack: () => open('CAMPUS_SQUARE')},
  {path: SHOP_PATH, callBack: () => openShop()},
  {path: `${SHOP_PATH}/:query`, needUrlQuery: true, callBack: ({query}) => openShopPage(query)},
];
