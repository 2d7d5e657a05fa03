import {action, type Thunk} from '@/packages/common/actions';
import {pareseConversationList} from '../api/parsers';
import {onReadConversation} from '../api/RealtimeClientApi';
import {type IMClient, newsOf} from '../api/realtimeLibrary';
import type {Conversation} from '../records/Conversation';
import {messengerClient, userOf} from '../selectors/conversations';

/** Files the numbers of these conversations that are new, and tells the service what has been read. */
const fileUnread =
  (client: IMClient, conversations: Iterable<Conversation>): Thunk<void> =>
  (dispatch, getState) => {
    const news = newsOf(client);
    const {id: activeUser} = client;
    const known = () => userOf(getState(), activeUser).convById;
    const counted = Array.from(conversations, conversation => news.counted(conversation));
    const convs = counted.filter(conversation => conversation !== known().get(conversation.id));
    if (convs.length) dispatch(action('ON_UPDATE_CONVERSATION_UNREAD', {convs, activeUser}));
    const {dropped} = userOf(getState(), activeUser);
    for (const {id, readTo} of dropped.merge(known()).values()) {
      if (readTo && news.isToTell(id, readTo)) onReadConversation({client, conversationId: id, readTo});
    }
  };

/** Brings the numbers here and those of the service together, also of conversations that aren't here yet. */
export const settleUnread =
  (client: IMClient): Thunk<void> =>
  (dispatch, getState) => {
    const known = () => userOf(getState(), client.id).convById;
    dispatch(fileUnread(client, known().values()));
    const others = newsOf(client).unread.filter(id => !known().has(id));
    if (!others.length) return;
    client.getConversations(others).then(
      found => {
        // who signed out meanwhile gets nothing any more
        if (messengerClient(getState()) !== client) return;
        const conversations = pareseConversationList(found).map(of => known().get(of.id) ?? of);
        dispatch(fileUnread(client, conversations));
      },
      // when the line is back it is asked for again
      error => console.debug((error as Error)?.message),
    );
  };
