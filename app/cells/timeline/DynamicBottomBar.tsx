import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {type AnalyticsPayload, TouchButton} from '@/app/components/TouchButton';
import {isPublishType} from '@/app/constants/DynamicTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {TimelineChat, TimelineLike, TimelineLikeSel, TimelineRepost} from '@/app/img';
import type {Dynamic} from './dynamic';
import {analyticsPayloadOf} from './dynamicPayloads';

interface DynamicBottomBarProps extends Pick<Dynamic, 'status' | 'feed' | 'passedProps'> {
  activeUserId?: string;
  /**
   * Counts only the comments on the entry. Otherwise an entry about a published article also counts those on the
   * article.
   */
  isOnlyEntry?: boolean;
  handleToggleLike: () => void;
  handleComment: () => void;
  handleForward: () => void;
}

export function DynamicBottomBar({feed = {}, ...props}: DynamicBottomBarProps) {
  const {status = {}, handleToggleLike, handleComment, handleForward} = props;
  const {likeCount, likeFlag, commentCount, type} = status;
  const talk = isPublishType(type) && !props.isOnlyEntry ? feed.totalSocialCount : commentCount;
  return (
    <View style={styles.bar}>
      <Item
        icon={likeFlag ? TimelineLikeSel : TimelineLike}
        text={countText(likeCount, '喜欢')}
        isChosen={likeFlag}
        analPayload={analyticsPayloadOf('like', props)}
        press={handleToggleLike}
      />
      <Item
        icon={TimelineChat}
        text={countText(talk, '评论')}
        analPayload={analyticsPayloadOf('comment', props)}
        press={handleComment}
      />
      <Item
        icon={TimelineRepost}
        text={countText(feed.repostCount, '转发')}
        analPayload={analyticsPayloadOf('forward', props)}
        press={handleForward}
      />
    </View>
  );
}

const countText = (count = 0, word: string) => (count > 999 ? '999+' : count ? String(count) : word);

interface ItemProps {
  icon: ImageSourcePropType;
  text: string;
  isChosen?: boolean;
  analPayload?: AnalyticsPayload;
  press: () => void;
}

const Item = ({icon, text, isChosen, analPayload, press}: ItemProps) => (
  <TouchButton
    changeUnderlayColor
    analPayload={analPayload}
    onPress={press}
    buttonStyle={styles.item}
    style={styles.line}
  >
    <Image source={icon} />
    <Text style={[styles.text, isChosen && styles.chosen]}>{text}</Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  bar: {flexDirection: 'row'},
  item: {flex: 1},
  line: {minHeight: 48, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 5},
  text: {fontSize: Sizes.font13, fontWeight: 'bold', color: Colors.text75},
  chosen: {color: Colors.red},
});
