import type {Thunk} from '@/packages/common/actions';
import {accountIdOf} from '@/packages/common/slices';
import {loadConversationMsgsFromLocal} from '../actions/MessengerActions';
import {fetchNotificationConversationMessages, fetchNotifyConversations} from '../actions/NotifyActions';
import {conversationTypes} from '../MessengerConstants';
import {conversationById, getOldestSent} from '../selectors/conversations';
import {getConvIdByType} from '../selectors/notices';

const PAGE = 10;

export interface LoadMoreOptions {
  /** Fetch the newest notices instead of older ones. */
  isinitial?: boolean;
}

/** Loads older messages of a chat. Resolves with whether its beginning is reached. */
export const loadMoreChatMessages =
  (conversationId?: string): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    if (!conversationById(getState(), conversationId, accountIdOf(getState()))) return false;
    const loaded = await dispatch(loadConversationMsgsFromLocal({conversationId, limit: PAGE}));
    return loaded !== undefined && loaded.length < PAGE;
  };

/** Loads a page of notices of one conversation. Resolves with whether there are no older ones. */
const loadNotices =
  (conversationId: string, {isinitial}: LoadMoreOptions): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const oldest = isinitial ? undefined : getOldestSent(getState(), conversationId, accountIdOf(getState()));
    const asked = {conversationId, limit: PAGE, messageId: oldest?.id, beforeTime: oldest?.time};
    const loaded = await dispatch(fetchNotificationConversationMessages(asked));
    // a failure must not look like the end of the list
    if (!loaded) throw {info: 'not loaded'};
    return loaded.length < PAGE;
  };

/** Loads a page of each conversation that has older notices. Resolves with whether all notices are loaded. */
const pageEach =
  (ids: string[], asked: LoadMoreOptions, ended: Set<string>): Thunk<Promise<boolean>> =>
  async dispatch => {
    const open = ids.filter(id => asked.isinitial || !ended.has(id));
    const load = async (id: string) => {
      if (await dispatch(loadNotices(id, asked))) ended.add(id);
      else ended.delete(id);
    };
    await Promise.all(open.map(load));
    return ids.every(id => ended.has(id));
  };

export const loadMoreGroupNotices =
  (convIds: readonly string[] = [], asked: LoadMoreOptions, ended: Set<string>): Thunk<Promise<boolean>> =>
  (dispatch, getState) => {
    const isPaged = (id: string) =>
      asked.isinitial ||
      conversationById(getState(), id, accountIdOf(getState()))?.convType === conversationTypes.CONV_GROUP_TO_PEER;
    return dispatch(pageEach(convIds.filter(isPaged), asked, ended));
  };

export const loadMoreNoticesByType =
  (notifyTypes: readonly string[] = [], asked: LoadMoreOptions, ended: Set<string>): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const known = () => notifyTypes.flatMap(type => getConvIdByType(getState(), type, accountIdOf(getState())) ?? []);
    // a conversation that isn't stored yet must be fetched, or its list would look empty
    if (asked.isinitial && known().length < notifyTypes.length) await dispatch(fetchNotifyConversations());
    return dispatch(pageEach(known(), asked, ended));
  };
