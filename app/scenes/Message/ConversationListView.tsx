import {useCallback, useEffect, useRef, useState} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {RefreshListView, type RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {Colors, Sizes} from '@/app/constants/Theme';
import {picture} from '@/app/img/picture';
import {open, useIsShowing} from '@/app/router';
import {parseTimeForMsg} from '@/app/services/times';
import {outcome} from '@/packages/common/outcome';
import type {ConvListProvidedProps} from '@/packages/messaging/containers/messageContainers';
import type {ConversationRow} from '@/packages/messaging/selectors/conversations';
import {ConversationCell} from './ConversationCell';

const nothingYet = picture(require('./img/default_message.png'));

const openChat = (conversationId: string, title: string | undefined, otherInfo: unknown[]) =>
  open('CHAT_DETAIL', {conversationId, title, otherInfo});

/** The user's private chats, latest first. */
export function ConversationListView(props: ConvListProvidedProps) {
  const {convList, convCnt, connectionNumber} = props;
  const pages = useChatPages(props);
  // re-renders when the user returns to the page, because texts like "5 minutes ago" are outdated by then
  useIsShowing();

  if (!convCnt) {
    if (pages.isLoading) return <LoadingView />;
    if (pages.hasFailed) return <LoadFailedView reload={pages.reload} containerStyle={styles.failed} />;
    return (
      <View style={styles.empty}>
        <Image source={nothingYet} />
        <Text style={styles.text}>去围观美文,与笔友们一起交流吧</Text>
      </View>
    );
  }
  return (
    <RefreshListView<ConversationRow>
      ref={pages.list}
      data={convList}
      keyExtractor={({conv}) => conv.id}
      renderItem={({item, index}) => (
        <ConversationCell
          {...item}
          connectionNumber={connectionNumber}
          time={item.conv.lastMessageAt ? parseTimeForMsg(item.conv.lastMessageAt) : ''}
          lastCell={index === convCnt - 1}
          onPress={openChat}
          fetchUserBasicInfo={props.fetchUserBasicInfo}
          loadConversationMsgs={props.loadConversationMsgs}
          deleteLocalConversation={props.deleteLocalConversation}
        />
      )}
      hideSeperator
      disableRefreshControl
      hasMoreDatas={pages.hasMore}
      loadMoreDatas={pages.loadMore}
      hideFooterNoMore
    />
  );
}

const PAGE = 10;

/** Loads the newest chats when the page opens and after each reconnect, and older ones when the user scrolls down. */
function useChatPages({connectionNumber, convCnt, totalConvCount, fetchChatConversations}: ConvListProvidedProps) {
  const [status, setStatus] = useState({isLoading: true, hasFailed: false});
  const [nextPage, setNextPage] = useState(1);
  const list = useRef<RefreshListViewHandle>(null);

  const reload = useCallback(async () => {
    setStatus({isLoading: true, hasFailed: false});
    const {ok} = await outcome(fetchChatConversations, {limit: PAGE});
    setStatus({isLoading: false, hasFailed: !ok});
  }, [fetchChatConversations]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: reload after each reconnect (`connectionNumber`)
  useEffect(() => {
    reload();
  }, [reload, connectionNumber]);

  const currentCount = useRef(convCnt);
  currentCount.current = convCnt;
  /** Loads further pages until a new chat appears: a list that doesn't grow wouldn't call `loadMoreDatas` again. */
  async function loadMore() {
    const before = currentCount.current;
    let page = nextPage;
    let goesOn = true;
    while (goesOn) {
      const answer = await outcome(fetchChatConversations, {limit: PAGE, page});
      if (answer.ok) page += 1;
      goesOn = answer.ok && currentCount.current === before && answer.value > page * PAGE;
    }
    setNextPage(page);
    list.current?.onLoadingMoreDone();
  }
  return {...status, reload, list, loadMore, hasMore: totalConvCount > Math.max(convCnt, nextPage * PAGE)};
}

const styles = StyleSheet.create({
  failed: {flexGrow: 1},
  empty: {flex: 1, alignItems: 'center', justifyContent: 'center', paddingBottom: 80, backgroundColor: Colors.white},
  text: {marginTop: 14, fontSize: Sizes.font14, color: Colors.text75},
});
