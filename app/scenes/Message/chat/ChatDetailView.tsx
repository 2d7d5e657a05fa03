import {useCallback, useEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import {setBadge} from '@/app/platform/push';
import {type SceneProps, useIsShowing} from '@/app/router';
import {cancelMarkRead, markReadSoon} from '@/app/services/chats';
import {outcome} from '@/packages/common/outcome';
import type {ChatPayload} from '@/packages/messaging/api/sending';
import type {ConvDetailProvidedProps} from '@/packages/messaging/containers/messageContainers';
import {ChatInputBar} from './ChatInputBar';
import {MessageList, type MessageListHandle} from './MessageList';

type ChatDetailProps = ConvDetailProvidedProps & SceneProps['CHAT_DETAIL'];

const TRANSITION = 300;

export function ChatDetailView(props: ChatDetailProps) {
  const {conversationId, title, msgList, activeUserInfo, otherUserInfo, sendMessage, leaveConversation} = props;
  const list = useRef<MessageListHandle>(null);
  const {isLoading, hasFailed, load} = useNewest(props);
  const peerId = otherUserInfo.id;

  useEffect(
    () => () => {
      cancelMarkRead(conversationId);
      leaveConversation({conversationId});
    },
    [leaveConversation, conversationId],
  );
  useEntering(props, !isLoading && !hasFailed);

  const {fetchUserInfo} = props;
  useEffect(() => {
    if (!peerId) return;
    const timer = setTimeout(() => outcome(fetchUserInfo, {userId: peerId}), TRANSITION);
    return () => clearTimeout(timer);
  }, [peerId, fetchUserInfo]);

  const onSubmitMessage = useCallback(
    (payload: Omit<ChatPayload, 'conversationId'>) => {
      list.current?.showEnd();
      sendMessage({...payload, conversationId});
    },
    [sendMessage, conversationId],
  );

  return (
    <View style={styles.page}>
      <View style={styles.content}>
        {msgList.length || !(isLoading || hasFailed) ? (
          <MessageList
            ref={list}
            msgList={msgList}
            connectionNumber={props.connectionNumber}
            selfInfo={activeUserInfo}
            otherInfo={otherUserInfo}
            onSubmitMessage={onSubmitMessage}
            onMediaSaved={props.onMediaSaved}
            loadMoreDatas={props.loadMoreDatas}
          />
        ) : isLoading ? (
          <LoadingView />
        ) : (
          <LoadFailedView reload={load} containerStyle={styles.failed} />
        )}
      </View>
      <ChatInputBar onSubmitMessage={onSubmitMessage} peerId={peerId} userId={activeUserInfo.id} />
      <NavBar showLeftImage title={title || (peerId && otherUserInfo.nickname)} />
    </View>
  );
}

/**
 * Marks the chat as read once the user can see its newest messages: if he leaves before they have loaded, they stay
 * unread. This runs again after each reconnect and when he returns to the page.
 */
function useEntering({conversationId, enterConversation}: ChatDetailProps, isLoaded: boolean) {
  const isShowing = useIsShowing();
  const isFirstVisit = useRef(true);
  useEffect(() => {
    const enter = () => enterConversation({convIds: [conversationId], success: setBadge});
    if (!isShowing) cancelMarkRead(conversationId);
    else if (isLoaded && isFirstVisit.current) markReadSoon(enter, conversationId);
    else if (isLoaded) enter();
    if (!isShowing || isLoaded) isFirstVisit.current = false;
  }, [isShowing, isLoaded, conversationId, enterConversation]);
}

/** Loads the newest messages when the page opens and after each reconnect. */
function useNewest({conversationId, conv, connectionNumber, fetchChatConversationMessages}: ChatDetailProps) {
  const isFresh = conv?.fetchedOn === connectionNumber;
  const [status, setStatus] = useState({isLoading: !isFresh, hasFailed: false});
  const load = useCallback(async () => {
    setStatus({isLoading: true, hasFailed: false});
    const {ok} = await outcome(fetchChatConversationMessages, {conversationId});
    setStatus({isLoading: false, hasFailed: !ok});
  }, [fetchChatConversationMessages, conversationId]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once for each connection (`connectionNumber`)
  useEffect(() => {
    if (!isFresh) load();
  }, [connectionNumber, load]);
  return {...status, load};
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  content: {flex: 1, marginTop: NAV_BAR_HEIGHT},
  failed: {flexGrow: 1},
});
