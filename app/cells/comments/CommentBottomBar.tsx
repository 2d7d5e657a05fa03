import {useState} from 'react';
import {Animated, Image, StyleSheet, Text, View} from 'react-native';
import {RowBody} from '@/app/components/rows/TouchRow';
import {TouchButton} from '@/app/components/TouchButton';
import {useSinglePress} from '@/app/components/useSinglePress';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DetailSmallComment, DetailSmallLikeNor, DetailSmallLikeSel} from '@/app/img';
import {isBrowser} from '@/app/platform/os';
import {open} from '@/app/router';
import {type DateInput, timeText} from '@/app/services/times';

interface CommentBottomBarProps {
  createdAt?: DateInput;
  pubTime?: DateInput;
  likeFlag?: boolean;
  likeCount?: number;
  commentCount?: number;
  activeUserId?: string;
  /** Resolves to whether the backend has accepted the like. */
  onPostLike?: () => Promise<boolean>;
  onReply: () => void;
  /** What a screen reader says for the whole row. */
  label?: string;
}

const countOf = (count = 0) => Math.max(count, 0);

/** The last line of a comment: its time, and the buttons for likes and replies. */
export function CommentBottomBar({createdAt, pubTime, commentCount, onReply, label, ...props}: CommentBottomBarProps) {
  const {isLiked, count, scale, toggle} = useLike(props);
  return (
    <View style={styles.bar}>
      <RowBody label={label} style={styles.time}>
        <Text numberOfLines={1} style={styles.text}>
          {timeText(pubTime || createdAt)}
        </Text>
      </RowBody>
      <TouchButton
        changeOpacity
        accessibilityLabel={`${isLiked ? '取消喜欢' : '喜欢'} ${count}`}
        onPress={toggle}
        hitSlop={6}
        style={styles.button}
      >
        <Animated.View style={{transform: [{scale}]}}>
          <Image source={isLiked ? DetailSmallLikeSel : DetailSmallLikeNor} />
        </Animated.View>
        <Text style={[styles.text, isLiked && styles.liked]}>{count}</Text>
      </TouchButton>
      <TouchButton
        changeOpacity
        accessibilityLabel={`回复 ${countOf(commentCount)}`}
        onPress={() => onReply()}
        hitSlop={6}
        style={styles.button}
      >
        <Image source={DetailSmallComment} />
        <Text style={styles.text}>{countOf(commentCount)}</Text>
      </TouchButton>
    </View>
  );
}

type LikeProps = Pick<CommentBottomBarProps, 'likeFlag' | 'likeCount' | 'activeUserId' | 'onPostLike'>;

/** Shows a like at once, and takes it back if the backend refuses it. */
function useLike({likeFlag = false, likeCount, activeUserId, onPostLike}: LikeProps) {
  const [asked, setAsked] = useState<{isLiked: boolean; count: number}>();
  const [scale] = useState(() => new Animated.Value(1));

  const post = useSinglePress(async () => {
    setAsked({isLiked: !likeFlag, count: countOf(countOf(likeCount) + (likeFlag ? -1 : 1))});
    const isAccepted = await onPostLike?.();
    setAsked(undefined);
    if (isAccepted) pulse(scale);
    return isAccepted;
  });
  const toggle = () => onPostLike && (activeUserId ? post() : open('LOGIN_VIEW'));
  return {isLiked: likeFlag, count: countOf(likeCount), ...asked, scale, toggle};
}

function pulse(scale: Animated.Value) {
  const to = (toValue: number) => Animated.timing(scale, {toValue, duration: 250, useNativeDriver: !isBrowser});
  Animated.sequence([to(1.4), to(1)]).start();
}

const styles = StyleSheet.create({
  bar: {flexDirection: 'row', alignItems: 'center', gap: 14, marginTop: 4},
  time: {flex: 1},
  button: {minHeight: 32, minWidth: 36, flexDirection: 'row', alignItems: 'center', gap: 4},
  text: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
  liked: {color: Colors.mainColor},
});
