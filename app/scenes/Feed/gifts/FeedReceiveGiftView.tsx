import {useEffect, useState} from 'react';
import {Animated, Easing, Image, StyleSheet, Text, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {CancelWhite, Diamond, GiftboxCover, GiftboxInside, GiftboxOutside, Light} from '@/app/img';
import {isBrowser} from '@/app/platform/os';
import {popIfShowing, type SceneProps, useScene} from '@/app/router';
import {GiftLightbox} from './GiftLightbox';

type ReceivedProps = SceneProps['FEED_RECEIVE_GIFT'];

const moving = {useNativeDriver: !isBrowser};

/** Shows a received gift: a box opens, then the gift appears with its sender. */
export default function FeedReceiveGiftView({gift, senderNickname}: ReceivedProps) {
  const {id} = useScene();
  const [start, setStart] = useState(true);
  const [enterAniValue] = useState(() => new Animated.Value(0));
  const [translateValue] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const opening = Animated.sequence([
      Animated.timing(enterAniValue, {toValue: 1, duration: 1500, ...moving}),
      Animated.timing(translateValue, {toValue: 2, duration: 600, ...moving}),
    ]);
    opening.start(({finished}) => finished && setStart(false));
    return () => opening.stop();
  }, [enterAniValue, translateValue]);

  return (
    <GiftLightbox
      closeImage={CancelWhite}
      onClose={() => popIfShowing(id)}
      style={start && {opacity: enterAniValue, transform: [{scale: enterAniValue}]}}
    >
      {start ? (
        <OpeningBox gift={gift} enter={enterAniValue} open={translateValue} />
      ) : (
        <ReceivedGift gift={gift} senderNickname={senderNickname} />
      )}
    </GiftLightbox>
  );
}

interface OpeningBoxProps extends Pick<ReceivedProps, 'gift'> {
  enter: Animated.Value;
  open: Animated.Value;
}

function OpeningBox({gift, enter, open}: OpeningBoxProps) {
  const step = (inputRange: number[], outputRange: number[]) =>
    open.interpolate({inputRange, outputRange, extrapolate: 'clamp'});
  const rise = (by: number) => ({transform: [{translateY: step([0, 0.8, 1], [0, -by, -by])}]});
  const scale = enter.interpolate({inputRange: [0, 0.5, 1], outputRange: [0, 0.4, 1]});
  return (
    <Animated.View style={[styles.box, {transform: [{scale}]}]}>
      <Image source={GiftboxInside} style={[styles.layer, {bottom: 162}]} />
      <Animated.Image source={gift.successIcon || undefined} style={[styles.layer, styles.packed, rise(50)]} />
      <Image source={GiftboxOutside} style={[styles.layer, {bottom: 77}]} />
      <Animated.Image
        source={GiftboxCover}
        style={[styles.layer, {bottom: 162, opacity: step([0, 0.6], [1, 0])}, rise(200)]}
      />
    </Animated.View>
  );
}

const ReceivedGift = ({gift, senderNickname}: Pick<ReceivedProps, 'gift' | 'senderNickname'>) => (
  <>
    <View style={styles.line}>
      <Image source={Diamond} />
      <Text style={styles.sender}>{`${senderNickname ?? ''}给你送了一${gift.unit}`}</Text>
      <Image source={Diamond} />
    </View>
    <View style={styles.box}>
      <Text style={styles.name}>{gift.name}</Text>
      <TurningLight />
      <View style={styles.middle}>
        <Image source={gift.successIcon || undefined} style={styles.gift} />
      </View>
      <Text style={styles.likes}>{`作者喜欢度 ${gift.addLike}`}</Text>
    </View>
  </>
);

function TurningLight() {
  const [turn] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const round = {toValue: 1, duration: 6000, easing: Easing.linear, isInteraction: false, ...moving};
    const loop = Animated.loop(Animated.timing(turn, round));
    loop.start();
    return () => loop.stop();
  }, [turn]);
  const rotate = turn.interpolate({inputRange: [0, 1], outputRange: ['0deg', '360deg']});
  return <Animated.Image source={Light} style={[styles.light, {transform: [{rotate}]}]} />;
}

const GOLD = '#FFCE3C';

const styles = StyleSheet.create({
  box: {width: 300, height: 300, alignItems: 'center'},
  layer: {position: 'absolute'},
  packed: {width: 60, height: 60, bottom: 120},
  line: {flexDirection: 'row', alignItems: 'center', gap: 10, marginBottom: 20, paddingHorizontal: 24},
  sender: {flexShrink: 1, fontSize: Sizes.font17, lineHeight: 24, textAlign: 'center', color: Colors.white},
  name: {fontSize: Sizes.font20, fontWeight: 'bold', color: GOLD},
  light: {position: 'absolute', top: 30, width: 240, height: 240},
  middle: {...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center'},
  gift: {width: 90, height: 90},
  likes: {position: 'absolute', bottom: 10, fontSize: Sizes.font15, color: GOLD},
});
