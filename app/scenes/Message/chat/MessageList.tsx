import {type ReactElement, type Ref, useCallback, useRef, useState} from 'react';
import {
  type FlatList,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  StyleSheet,
  View,
} from 'react-native';
import {PlacedList} from '@/app/components/lists/PlacedList';
import {PullRefresh} from '@/app/components/lists/PullRefresh';
import {useHandle} from '@/app/components/useHandle';
import {Colors} from '@/app/constants/Theme';
import type {MessagePair} from '@/packages/messaging/selectors/conversations';
import {type CellProps, cellFor} from './cells';
import {timeLabel} from './timeLabels';

export interface MessageListHandle {
  /** Goes to the newest message, and stays there. */
  showEnd(): void;
}

interface MessageListProps extends Pick<CellProps, 'selfInfo' | 'otherInfo' | 'onSubmitMessage' | 'onMediaSaved'> {
  msgList: MessagePair[];
  line: number;
  /** Answers whether the beginning is reached. */
  loadMoreDatas: () => Promise<boolean>;
  ref?: Ref<MessageListHandle>;
}

const NEAR = 80;

/** The messages of a chat, the oldest first. It opens at its end and stays there until somebody reads further up. */
export function MessageList({msgList, line, loadMoreDatas, ref, ...rest}: MessageListProps) {
  const {selfInfo, otherInfo, onSubmitMessage, onMediaSaved} = rest;
  /** On which line the beginning was reached: after a break a newer page may have taken the place of what was held. */
  const [completeOn, setCompleteOn] = useState<number>();
  const [isRefreshing, setRefreshing] = useState(false);
  const list = useRef<FlatList<MessagePair>>(null);
  const place = usePlace(list);
  useHandle(ref, {showEnd: place.stay});

  // a wheel turns on before the list is drawn anew
  const isAsking = useRef(false);
  async function loadOlder() {
    if (isAsking.current) return;
    isAsking.current = true;
    setRefreshing(true);
    place.leave();
    const isBeginning = await loadMoreDatas();
    isAsking.current = false;
    setRefreshing(false);
    if (isBeginning) setCompleteOn(line);
  }

  // one's own stays the same row when it has gone out; others might name any row
  const keyOf = useCallback(
    ({message}: MessagePair) => (message?.from === selfInfo.id && message?.attributes.localId) || (message?.id ?? ''),
    [selfInfo.id],
  );
  const latest = useRef(msgList);
  latest.current = msgList;
  const renderItem = useCallback(
    ({item, index}: {item: MessagePair; index: number}): ReactElement | null => {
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
    <PlacedList<MessagePair>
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
          hearsWheel
          enabled={completeOn !== line}
          refreshing={isRefreshing}
          onRefresh={loadOlder}
        />
      }
      {...place.events}
    />
  );
}

/** Older messages come in above. */
const keepsPlace = {minIndexForVisible: 0};

/** Keeps the end of the list in sight until somebody reads further up. */
function usePlace(list: {current: FlatList | null}) {
  const follows = useRef(true);
  const last = useRef({offset: 0, content: 0, page: 0});

  /** Nobody can scroll back to the end of what shows whole. */
  const followIfWhole = () => {
    if (last.current.content <= last.current.page) follows.current = true;
  };
  // the list itself only guesses how high a new row is
  const toEnd = () => {
    const {content, page} = last.current;
    if (follows.current) list.current?.scrollToOffset({offset: Math.max(0, content - page), animated: false});
  };
  return {
    stay() {
      follows.current = true;
      toEnd();
    },
    leave() {
      follows.current = false;
    },
    events: {
      onLayout({nativeEvent}: LayoutChangeEvent) {
        // the keyboard may take the room now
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
        // it also scrolls when the keyboard or a new message leaves it other room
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
