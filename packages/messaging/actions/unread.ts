import {action, type Thunk} from '@/packages/common/actions';
import {pareseConversationList} from '../api/parsers';
import {onReadConversation} from '../api/RealtimeClientApi';
import {type IMClient, unreadTrackerOf} from '../api/realtimeLibrary';
import type {Conversation} from '../records/Conversation';
import {sectionOf} from '../reducers/changes';
import {isOpen} from '../reducers/conversations';
import {getConnectionNumber, messengerClient, userMessagesOf} from '../selectors/conversations';

/**
 * Stores the unread counts that have changed, and tells the service which messages have been read. Messages in an open
 * conversation count as read at once, so those that it has missed while disconnected are left out until they have
 * loaded or its page closes.
 */
const storeUnreadCounts =
  (client: IMClient, conversations: Iterable<Conversation>): Thunk<void> =>
  (dispatch, getState) => {
    const tracker = unreadTrackerOf(client);
    const {id: activeUser} = client;
    const known = () => userMessagesOf(getState(), activeUser).convById;
    const connectionNumber = getConnectionNumber(getState());
    const mayLackMessages = ({id, convType, fetchedOn = connectionNumber}: Conversation) =>
      fetchedOn !== connectionNumber &&
      isOpen(userMessagesOf(getState(), activeUser), sectionOf(convType) ?? 'chat', id);
    const counted = Array.from(conversations, conversation =>
      mayLackMessages(conversation) ? conversation : tracker.withUnreadCount(conversation),
    );
    const convs = counted.filter(conversation => conversation !== known().get(conversation.id));
    if (convs.length) dispatch(action('ON_UPDATE_CONVERSATION_UNREAD', {convs, activeUser}));
    const {dropped} = userMessagesOf(getState(), activeUser);
    for (const {id, readTo} of dropped.merge(known()).values()) {
      if (readTo && tracker.shouldReportRead(id, readTo)) onReadConversation({client, conversationId: id, readTo});
    }
  };

/** Reconciles the unread counts with the service, also for conversations that aren't stored yet. */
export const syncUnreadCounts =
  (client: IMClient): Thunk<void> =>
  (dispatch, getState) => {
    const known = () => userMessagesOf(getState(), client.id).convById;
    dispatch(storeUnreadCounts(client, known().values()));
    const others = unreadTrackerOf(client).unread.filter(id => !known().has(id));
    if (!others.length) return;
    client.getConversations(others).then(
      found => {
        // the user has signed out meanwhile
        if (messengerClient(getState()) !== client) return;
        const conversations = pareseConversationList(found).map(of => known().get(of.id) ?? of);
        dispatch(storeUnreadCounts(client, conversations));
      },
      // `syncUnreadCounts` runs again after the next reconnect
      error => console.debug((error as Error)?.message),
    );
  };
