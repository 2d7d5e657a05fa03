import {useEffect, useRef, useState} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {showToast} from '@/app/components/overlays/Toast';
import {TouchButton, type TouchButtonHandle} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {GiftCancel} from '@/app/img';
import {osName} from '@/app/platform/os';
import {popIfShowing, type SceneProps, useScene} from '@/app/router';
import {currentAccount, getStore} from '@/app/services/currentStore';
import type {Gift} from '@/packages/common/contract/feedShapes';
import {errorText, outcome} from '@/packages/common/outcome';
import {fetchUserIntegralDetails} from '@/packages/user/actions/points';
import {GiftLightbox} from './GiftLightbox';
import {PackedGift, usePackingAnimation} from './PackedGift';

/** Errors with a higher code have a message for the user. */
const TELLABLE = 10000;

/** Sends a gift, paid with points, and plays the packing animation. */
export default function FeedSendGiftView({
  feedId,
  gift,
  activeUserDetail,
  postDeluxeLike,
}: SceneProps['FEED_SEND_GIFT']) {
  const [start, setStart] = useState(false);
  const packing = usePackingAnimation();
  const end = useEnd();

  async function send(button: TouchButtonHandle) {
    button.handleLoading(true);
    const sent = await outcome(postDeluxeLike, {platform: osName, feedId, gift: gift.type as Gift});
    if (!end.isOpen()) return;
    // after success the spinner stays until the button is unmounted, so that it can't be pressed again
    if (!sent.ok) button.handleLoading(false);
    if (sent.ok) {
      end.tell('送出礼物成功');
      setStart(true);
      packing.play(end.close);
    } else if (Number(sent.error?.code) > TELLABLE) {
      showToast({text: errorText(sent.error)});
    }
  }

  return (
    <GiftLightbox closeImage={GiftCancel} onClose={end.close} style={packing.leaving}>
      {start ? (
        <PackedGift picture={gift.bigIcon || undefined} packing={packing} />
      ) : (
        <GiftOffer gift={gift} knownPoints={activeUserDetail?.availablePoint} onSend={send} />
      )}
    </GiftLightbox>
  );
}

/** Closes the lightbox only once, after the animation or when its button is pressed, and then shows the result. */
function useEnd() {
  const {id} = useScene();
  const state = useRef({clickedCancle: false, tips: ''}).current;
  useEffect(() => {
    state.clickedCancle = false;
    return () => {
      state.clickedCancle = true;
    };
  }, [state]);
  return {
    isOpen: () => !state.clickedCancle,
    tell: (tips: string) => {
      state.tips = tips;
    },
    close() {
      if (state.clickedCancle) return;
      state.clickedCancle = true;
      showToast({text: state.tips, type: 'success'});
      popIfShowing(id);
    },
  };
}

interface GiftOfferProps {
  gift: SceneProps['FEED_SEND_GIFT']['gift'];
  /** The user's points when they were last loaded. */
  knownPoints?: number;
  onSend: (button: TouchButtonHandle) => void;
}

function GiftOffer({gift, knownPoints, onSend}: GiftOfferProps) {
  const [points, setPoints] = useState(knownPoints);
  useEffect(() => {
    const asked = fetchUserIntegralDetails({userId: currentAccount() ?? ''});
    getStore()
      .dispatch(asked)
      .then(answer => setPoints(known => answer?.availablePoint ?? known));
  }, []);
  const isEnough = points !== undefined && points >= gift.point;
  return (
    <View style={styles.offer}>
      {gift.bigIcon !== '' && <Image source={gift.bigIcon} style={styles.gift} />}
      <Text style={styles.name}>{gift.name}</Text>
      <Text style={styles.text}>{`作者喜欢度 ${gift.addLike}`}</Text>
      <Text style={styles.text}>{`消耗积分 ${gift.point}分`}</Text>
      <Text style={styles.points}>{`剩余积分：${points ?? ''}`}</Text>
      <TouchButton
        changeOpacity
        aria-disabled={!isEnough}
        onPress={isEnough ? onSend : undefined}
        style={[styles.button, !isEnough && styles.disabled]}
      >
        <Text style={styles.label}>{isEnough ? '送出礼物' : '积分不足'}</Text>
      </TouchButton>
    </View>
  );
}

const styles = StyleSheet.create({
  offer: {alignItems: 'center'},
  gift: {width: 60, height: 60},
  name: {marginTop: 12, marginBottom: 14, fontSize: Sizes.font17, color: Colors.white},
  text: {fontSize: Sizes.font14, lineHeight: 24, color: Colors.white},
  points: {marginTop: 40, marginBottom: 10, fontSize: Sizes.font12, color: Colors.alphaWhite06},
  button: {
    width: 125,
    minHeight: 40,
    borderRadius: 4,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.text81f0,
  },
  disabled: {opacity: 0.5},
  label: {fontSize: Sizes.font15, color: Colors.white},
});
