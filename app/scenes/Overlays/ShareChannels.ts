import type {ImageSourcePropType} from 'react-native';
import {showToast} from '@/app/components/overlays/Toast';
import {ShareService} from '@/app/components/share/ShareService';
import {Moments, QQ, Qzone, Save, Sina, Wechat} from '@/app/img';
import {saveToAlbum} from '@/app/platform/album';
import {currentScene, pop} from '@/app/router';

ShareService.registerApp();

export type SharePayload = Record<string, any>;

export interface ShareChannel {
  channel: string;
  icon: ImageSourcePropType;
  text: string;
  handle(payload: SharePayload): unknown;
}

const closePanel = () => currentScene()?.key === 'SHARE_VIEW' && pop();

/** Shares to another app, which reports the result later: see `useShareResults`. */
const appChannel = (
  look: Omit<ShareChannel, 'handle'>,
  codes: {shareType: number; platformType: number},
  change?: (payload: SharePayload) => SharePayload,
): ShareChannel => ({
  ...look,
  handle(payload) {
    ShareService.showShareActionSheet({...payload, ...change?.(payload), ...codes});
    closePanel();
  },
});

const {QQFriend, QZone, WechatSession, WechatTimeline, SinaWeibo} = ShareService.platformType;

export const ShareChannels = {
  ShareSavePhoto: {
    channel: 'savePhoto',
    icon: Save,
    text: '保存相册',
    async handle({imageUrl}) {
      try {
        await saveToAlbum(imageUrl);
      } catch {
        return showToast({text: '保存失败'});
      }
      showToast({text: '保存成功', type: 'success'});
      closePanel();
    },
  } as ShareChannel,
  ShareQQ: appChannel({channel: 'qq', icon: QQ, text: 'QQ'}, {shareType: 331, platformType: QQFriend}),
  ShareQZone: appChannel({channel: 'qzone', icon: Qzone, text: 'QQ空间'}, {shareType: 332, platformType: QZone}),
  ShareWechat: appChannel(
    {channel: 'session', icon: Wechat, text: '微信好友'},
    {shareType: 333, platformType: WechatSession},
  ),
  ShareCircle: appChannel(
    {channel: 'timeline', icon: Moments, text: '朋友圈'},
    {shareType: 334, platformType: WechatTimeline},
  ),
  ShareSina: appChannel(
    {channel: 'sina', icon: Sina, text: '微博'},
    {shareType: 335, platformType: SinaWeibo},
    ({text = '', url = ''}) => ({text: text + url}),
  ),
};
