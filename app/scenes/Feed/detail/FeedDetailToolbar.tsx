import {memo} from 'react';
import {StyleSheet, View} from 'react-native';
import {PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import {collectStatDatas} from '@/app/services/analytics';
import {FeedToolbarButton} from './FeedToolbarButton';

interface FeedDetailToolbarProps {
  actualReviewCount?: number;
  commentCount?: number;
  repostCount?: number;
  likeDegree?: number;
  scrollToReview: () => void;
  scrollToComment: () => void;
  scrollToLike: () => void;
  handleForward: () => void;
}

/** Reserves the width of a count that isn't loaded yet. */
const counted = (name: string, count?: number) => `${name} ${count === undefined ? '\u2003\u2002' : `(${count})`}`;

/** Waits a moment, so that the press shows before the page scrolls. */
const soon = (act: () => void) => () => new Promise<void>(resolve => setTimeout(() => resolve(act())));

export const FeedDetailToolbar = memo(function FeedDetailToolbar(props: FeedDetailToolbarProps) {
  const forward = () => {
    collectStatDatas({code: 60301, event: '文章详情-点击转发'});
    props.handleForward();
  };
  return (
    <View style={styles.bar}>
      <FeedToolbarButton
        icon="commentByTeacher"
        text={counted('点评', props.actualReviewCount)}
        analPayload={{code: 60101, event: '浏览工具-查看点评区'}}
        onPress={soon(props.scrollToReview)}
      />
      <FeedToolbarButton
        icon="commentByOther"
        text={counted('评论', props.commentCount)}
        analPayload={{code: 60102, event: '浏览工具-查看评论区'}}
        onPress={soon(props.scrollToComment)}
      />
      <FeedToolbarButton
        icon="unlike"
        text={counted('喜欢', props.likeDegree)}
        analPayload={{code: 60103, event: '浏览工具-查看点赞区'}}
        onPress={soon(props.scrollToLike)}
      />
      <FeedToolbarButton
        icon="forward"
        text={counted('转发', props.repostCount)}
        analPayload={{code: 60104, event: '浏览工具-分享文章'}}
        onPress={soon(forward)}
      />
    </View>
  );
});

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    flexDirection: 'row',
    paddingBottom: PAGE_PADDING_BOTTOM,
    backgroundColor: Colors.white,
    borderTopWidth: 1,
    borderTopColor: Colors.BrColor,
  },
});
