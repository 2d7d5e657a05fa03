import {type ReactNode, useRef, useState} from 'react';
import {Image, Pressable, StyleSheet, Text, View} from 'react-native';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {PAGE_PADDING_BOTTOM, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {ShareService, useShareResults} from '@/app/components/share/ShareService';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {captureView} from '@/app/platform/captureView';
import {osName} from '@/app/platform/os';
import {popIfShowing, useScene} from '@/app/router';
import {uploadFile} from '@/app/services/upload';
import {type ShareChannel, ShareChannels, type SharePayload} from './ShareChannels';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    SHARE_VIEW: ShareViewProps;
  }
}

interface ShareViewProps {
  /** If its `shareType` is "shareInviteCodeImage", the elements that its `shareView` returns are shared as a picture. */
  sharePayload?: SharePayload;
  /** Called when the panel is closed without a choice. */
  cancelEvent?: () => void;
}

const {ShareSavePhoto, ShareQQ, ShareQZone, ShareWechat, ShareCircle, ShareSina} = ShareChannels;
const forPictures = [ShareSavePhoto, ShareQQ, ShareQZone, ShareWechat, ShareCircle];
const forLinks = [ShareQQ, ShareQZone, ShareWechat, ShareCircle, ShareSina];

const isPicture = ({shareType}: SharePayload) => shareType === 'shareInviteCodeImage';

export default function ShareView({sharePayload = {}, cancelEvent}: ShareViewProps) {
  const {id} = useScene();
  const [channels] = useState(() => (isPicture(sharePayload) ? forPictures : forLinks));
  const {picture, isSubmitting, sharePicture} = useSharedPicture(sharePayload);
  useShareResults();

  const close = () => {
    if (popIfShowing(id)) cancelEvent?.();
  };
  const choose = (channel: ShareChannel) =>
    isPicture(sharePayload) ? sharePicture(channel) : channel.handle(sharePayload);
  const renderPicture: (() => ReactNode) | undefined = sharePayload.shareView;
  return (
    // an accessible page would hide its buttons from screen readers
    <Pressable accessible={false} onPress={close} style={styles.page}>
      <View style={styles.picture}>
        {renderPicture && (
          <View ref={picture} collapsable={false}>
            {renderPicture()}
          </View>
        )}
      </View>
      <View style={styles.panel}>
        <Text style={styles.caption}>分享至社交平台</Text>
        <View style={styles.channels}>
          {channels.map(channel => (
            <TouchButton key={channel.channel} changeOpacity onPress={() => choose(channel)} style={styles.channel}>
              <Image source={channel.icon} style={styles.icon} resizeMode="contain" />
              <Text style={styles.name}>{channel.text}</Text>
            </TouchButton>
          ))}
        </View>
        <TouchButton changeUnderlayColor onPress={close} style={styles.cancel}>
          <Text style={styles.cancelText}>取消</Text>
        </TouchButton>
      </View>
      {isSubmitting && <LoadingOverlay />}
    </Pressable>
  );
}

/**
 * Saves the picture as a file for the chosen `ShareChannel`. The photo album gets the file itself; for all other
 * channels the file is uploaded, and they get its URL.
 */
function useSharedPicture(payload: SharePayload) {
  const {isShowing} = useScene();
  const picture = useRef<View>(null);
  const isBusy = useRef(false);
  const [isSubmitting, setSubmitting] = useState(false);
  const setBusy = (busy: boolean) => {
    isBusy.current = busy;
    setSubmitting(busy);
  };

  async function sharePicture({channel, handle}: ShareChannel) {
    if (isBusy.current || !picture.current) return;
    setBusy(true);
    try {
      const fileUri = await captureView(picture.current);
      const savesToAlbum = channel === ShareSavePhoto.channel;
      const file = savesToAlbum ? {imageUrl: fileUri} : {...payload, ...(await uploaded(fileUri))};
      if (!isShowing()) return;
      setBusy(false);
      handle(file);
    } catch {
      if (!isShowing()) return;
      setBusy(false);
      showToast({text: '分享失败，请重试'});
    }
  }
  return {picture, isSubmitting, sharePicture};
}

async function uploaded(fileUri: string): Promise<SharePayload> {
  // name and type are given, because in browsers `fileUri` is a `data:` URI without file extension
  const {savedPos: url} = await uploadFile({fileUri, fileName: 'share.png', mime: 'image/png'});
  const {Image: type} = ShareService.contentType;
  return osName === 'ios'
    ? {images: url, type}
    : {customizeShare: true, imageUrl: url, customizeShareParams: {Image: type}};
}

const styles = StyleSheet.create({
  page: {flex: 1, justifyContent: 'flex-end', backgroundColor: Colors.alphaBlack04},
  picture: {position: 'absolute', top: 36, left: 0, right: 0, alignItems: 'center'},
  panel: {width: PAGE_WIDTH, paddingBottom: PAGE_PADDING_BOTTOM, backgroundColor: Colors.white},
  caption: {marginTop: 20, textAlign: 'center', fontSize: Sizes.font14, color: Colors.text75},
  channels: {flexDirection: 'row', justifyContent: 'space-around', paddingVertical: 20, paddingHorizontal: 10},
  channel: {width: 64, alignItems: 'center'},
  icon: {width: 44, height: 44},
  name: {marginTop: 8, fontSize: 12, color: Colors.mainTextColor},
  cancel: {
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderTopWidth: StyleSheet.hairlineWidth,
    borderColor: Colors.greyD9,
  },
  cancelText: {fontSize: 16, color: Colors.mainTextColor},
});
