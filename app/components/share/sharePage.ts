import {SHARE_PICTURE} from '@/app/environment';
import {osName} from '@/app/platform/os';
import {currentScene, open} from '@/app/router';
import {smallImage} from '@/app/services/imageAddresses';
import {fetchTransformShareParams} from '@/packages/content/api/sharing';
import {ShareService} from './ShareService';

ShareService.registerApp();

export interface SharedPage {
  /** "/feed/5f1c", "/activity/5f1c", "/user/5f1c" or the URL of a web page. */
  shareUrl: string;
  title?: string;
  text?: string;
  picture?: string;
  /** Set for a web page. The app's own pages can also be shared as a card of the mini program. */
  isWebPage?: boolean;
}

type Addresses = Awaited<ReturnType<typeof fetchTransformShareParams>>;

/** The parameters for the share module, which differ between iOS and Android. */
export function sharePayload({title, text, picture, isWebPage}: SharedPage, addresses: Addresses) {
  const {shareUrl: url, externalUrl, shareViaWeapp, weappUrl} = addresses;
  const {contentType, shareType} = ShareService;
  const image = smallImage(picture || SHARE_PICTURE, 100, 100);
  return {
    text,
    title,
    url,
    externalUrl: externalUrl || url,
    path: shareViaWeapp ? weappUrl : undefined,
    ...(!isWebPage && {feedType: shareViaWeapp ? shareType.feedType : shareType.defaultType}),
    ...(osName === 'ios'
      ? {images: image, type: contentType.Auto}
      : {imageUrl: image, customizeShareParams: contentType}),
  };
}

const DOUBLE_PRESS_TIME = 500;
let openedAt = Number.NEGATIVE_INFINITY;

/** Requests the URLs under which a page is shared, and opens the share menu. Does nothing if the request fails. */
export async function sharePage(page: SharedPage) {
  const scene = currentScene()?.id;
  const addresses = await fetchTransformShareParams({shareUrl: page.shareUrl}).catch(() => undefined);
  // opens no menu if the user has pressed twice, or has left the page during the request
  if (!addresses?.shareUrl || performance.now() - openedAt < DOUBLE_PRESS_TIME || currentScene()?.id !== scene) return;
  openedAt = performance.now();
  const payload = sharePayload(page, addresses);
  if (osName === 'ios') open('SHARE_VIEW', {sharePayload: payload});
  else ShareService.showShareActionSheet(JSON.stringify(payload));
}
