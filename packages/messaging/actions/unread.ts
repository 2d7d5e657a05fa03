import {action, type Thunk} from '@/packages/common/actions';
import {pareseConversationList} from '../api/parsers';
import {onReadConversation} from '../api/RealtimeClientApi';
import {type IMClient, newsOf} from '../api/realtimeLibrary';
import type {Conversation} from '../records/Conversation';
import {messengerClient, userOf} from '../selectors/conversations';

/** Brings the numbers here and those of the service together: it tells what is new, and hears what has been read. */
export const settleUnread =
  (client: IMClient): Thunk<void> =>
  (dispatch, getState) => {
    const news = newsOf(client);
    const {id: activeUser} = client;
    const known = () => userOf(getState(), activeUser).convById;
    const file = (conversations: Iterable<Conversation>) => {
      const convs = [...conversations].flatMap(conversation => {
        const counted = news.counted(conversation);
        return counted === known().get(conversation.id) ? [] : counted;
      });
      if (convs.length) dispatch(action('ON_UPDATE_CONVERSATION_UNREAD', {convs, activeUser}));
      for (const {id, readTo} of known().values()) {
        if (readTo && news.isToTell(id, readTo)) onReadConversation({client, conversationId: id, readTo});
      }
    };
    file(known().values());

    const others = news.unread.filter(id => !known().has(id));
    if (!others.length) return;
    client.getConversations(others).then(
      found => {
        // who signed out meanwhile gets nothing any more
        if (messengerClient(getState()) === client)
          file(pareseConversationList(found).map(of => known().get(of.id) ?? of));
      },
      // when the line is back it is asked for again
      error => console.debug((error as Error)?.message),
    );
  };
