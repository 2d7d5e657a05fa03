import {type ReactElement, type Ref, useCallback, useRef, useState} from 'react';
import {
  type FlatList,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  StyleSheet,
  View,
} from 'react-native';
import {AnchoredList} from '@/app/components/lists/AnchoredList';
import {PullRefresh} from '@/app/components/lists/PullRefresh';
import {useHandle} from '@/app/components/useHandle';
import {Colors} from '@/app/constants/Theme';
import type {MessageWithAuthor} from '@/packages/messaging/selectors/conversations';
import {type CellProps, cellFor} from './cells';
import {timeLabel} from './timeLabels';

export interface MessageListHandle {
  /** Scrolls to the newest message and follows new ones. */
  showEnd(): void;
}

interface MessageListProps extends Pick<CellProps, 'selfInfo' | 'otherInfo' | 'onSubmitMessage' | 'onMediaSaved'> {
  msgList: MessageWithAuthor[];
  connectionNumber: number;
  /** Returns whether the first message of the chat is reached. */
  loadMoreDatas: () => Promise<boolean>;
  ref?: Ref<MessageListHandle>;
}

const NEAR = 80;

/** The messages of a chat, oldest first. The list follows new messages until the user scrolls up. */
export function MessageList({msgList, connectionNumber, loadMoreDatas, ref, ...rest}: MessageListProps) {
  const {selfInfo, otherInfo, onSubmitMessage, onMediaSaved} = rest;
  /**
   * The `connectionNumber` at which the first message of the chat was reached. After a reconnect, newer messages may
   * have replaced the stored ones, and older ones must load again.
   */
  const [completeOn, setCompleteOn] = useState<number>();
  const [isRefreshing, setRefreshing] = useState(false);
  const list = useRef<FlatList<MessageWithAuthor>>(null);
  const autoScroll = useStickToEnd(list);
  useHandle(ref, {showEnd: autoScroll.start});

  // a ref, because a mouse wheel calls `loadOlder` again before the list re-renders
  const isAsking = useRef(false);
  async function loadOlder() {
    if (isAsking.current) return;
    isAsking.current = true;
    setRefreshing(true);
    autoScroll.stop();
    const isBeginning = await loadMoreDatas();
    isAsking.current = false;
    setRefreshing(false);
    if (isBeginning) setCompleteOn(connectionNumber);
  }

  // a sent message gets a new `id`, but keeps its `localId` and so its row; the `localId` of other users isn't reliable
  const keyOf = useCallback(
    ({message}: MessageWithAuthor) =>
      (message?.from === selfInfo.id && message?.attributes.localId) || (message?.id ?? ''),
    [selfInfo.id],
  );
  const latest = useRef(msgList);
  latest.current = msgList;
  const renderItem = useCallback(
    ({item, index}: {item: MessageWithAuthor; index: number}): ReactElement | null => {
      const {message} = item;
      if (!message) return null;
      const Cell = cellFor(message.type);
      const timestamp = timeLabel(message.timestamp, latest.current[index - 1]?.message?.timestamp);
      return (
        <Cell
          message={message}
          timestamp={timestamp}
          showTimestamp={Boolean(timestamp)}
          selfInfo={selfInfo}
          otherInfo={otherInfo}
          onSubmitMessage={onSubmitMessage}
          onMediaSaved={onMediaSaved}
        />
      );
    },
    [selfInfo, otherInfo, onSubmitMessage, onMediaSaved],
  );

  return (
    <AnchoredList<MessageWithAuthor>
      ref={list}
      data={msgList}
      keyExtractor={keyOf}
      renderItem={renderItem}
      style={styles.list}
      initialNumToRender={10}
      windowSize={4}
      scrollEventThrottle={16}
      showsVerticalScrollIndicator={false}
      keyboardDismissMode="interactive"
      ListFooterComponent={<View style={styles.end} />}
      maintainVisibleContentPosition={keepsPlace}
      refreshControl={
        <PullRefresh
          color={Colors.greyD9}
          refreshesOnWheel
          enabled={completeOn !== connectionNumber}
          refreshing={isRefreshing}
          onRefresh={loadOlder}
        />
      }
      {...autoScroll.events}
    />
  );
}

/** Keeps the visible messages in place when older ones are added above. */
const keepsPlace = {minIndexForVisible: 0};

/** Keeps the end of the list visible until the user scrolls up. */
function useStickToEnd(list: {current: FlatList | null}) {
  const follows = useRef(true);
  const last = useRef({offset: 0, content: 0, page: 0});

  /** A list that fits on the page can't be scrolled back to its end, so it always follows new messages. */
  const followIfWhole = () => {
    if (last.current.content <= last.current.page) follows.current = true;
  };
  // `scrollToEnd` would only estimate the height of new rows
  const toEnd = () => {
    const {content, page} = last.current;
    if (follows.current) list.current?.scrollToOffset({offset: Math.max(0, content - page), animated: false});
  };
  return {
    start() {
      follows.current = true;
      toEnd();
    },
    stop() {
      follows.current = false;
    },
    events: {
      onLayout({nativeEvent}: LayoutChangeEvent) {
        // uses the old height: a list that fitted on the page must follow when the keyboard makes the page smaller
        followIfWhole();
        last.current.page = nativeEvent.layout.height;
        toEnd();
      },
      onContentSizeChange(_width: number, content: number) {
        last.current.content = content;
        followIfWhole();
        toEnd();
      },
      onScroll({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) {
        const {contentOffset, contentSize, layoutMeasurement} = nativeEvent;
        const next = {offset: contentOffset.y, content: contentSize.height, page: layoutMeasurement.height};
        // the keyboard and new messages also cause scroll events
        const isMoved = next.content === last.current.content && next.page === last.current.page;
        if (isMoved) follows.current = next.content - next.page - next.offset < NEAR;
        last.current = next;
      },
    },
  };
}

const styles = StyleSheet.create({
  list: {flex: 1},
  end: {height: 15},
});
