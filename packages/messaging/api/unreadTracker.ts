import type {Conversation, MessagePosition} from '../records/Conversation';
import {gmtText} from '../records/times';

/** A command from the service that changes unread counts. Its times are `Long` objects. */
export interface ServiceCommand {
  unreadMessage?: {convs: {cid: string; unread: number; mid?: string; timestamp?: unknown}[]} | null;
  directMessage?: {cid: string; fromPeerId: string; id: string; timestamp: unknown} | null;
}

interface Count {
  /** The last count from the service. It includes the messages up to `last`. */
  unread: number;
  last?: MessagePosition;
  /** The messages that have arrived since the last count. */
  arrived: MessagePosition[];
}

/** The service reports at most this many unread conversations. If it reports fewer, all others are read. */
const MAX_REPORTED = 50;

const isAfter = (place: MessagePosition, mark?: MessagePosition) => !mark || place.time > mark.time;

/** The number of unread messages that are newer than all these read marks. */
function countAfter({unread, last, arrived}: Count, ...marks: (MessagePosition | undefined)[]): number {
  const isNew = (place: MessagePosition) => marks.every(mark => isAfter(place, mark));
  return (last && !isNew(last) ? 0 : unread) + arrived.filter(isNew).length;
}

/**
 * Counts a client's unread messages from the service's commands. The library's own counts aren't enough: they leave out
 * chats that were read elsewhere while the app was closed, and restart at 0 after a read on this device.
 */
export class UnreadTracker {
  private readonly counts = new Map<string, Count>();
  /** Whether conversations that the service hasn't reported are read. */
  private unreported?: 'read' | 'unknown';
  /** The read marks that were sent to the service since the last reconnect, by conversation. */
  private readonly sentReadMarks = new Map<string, MessagePosition>();
  /**
   * The last read mark that was sent for each conversation. Unread counts need it: the service may not report the new
   * count after a read mark, and a chat that the user deleted has no `readTo` when it returns with a new message.
   */
  private readonly lastReadMarks = new Map<string, MessagePosition>();
  onUnread?: () => void;

  constructor(private readonly userId: string) {}

  readonly onCommand = ({unreadMessage, directMessage}: ServiceCommand) => {
    if (directMessage) {
      const {cid, fromPeerId, id, timestamp} = directMessage;
      if (fromPeerId === this.userId) return;
      const {arrived, ...count} = this.counts.get(cid) ?? {unread: 0, arrived: []};
      this.counts.set(cid, {...count, arrived: [...arrived, {id, time: Number(timestamp)}]});
    }
    if (!unreadMessage) return;
    const {convs} = unreadMessage;
    for (const {cid, unread, mid, timestamp} of convs) {
      const last = mid && timestamp ? {id: mid, time: Number(timestamp)} : undefined;
      this.counts.set(cid, {unread, last, arrived: []});
    }
    this.unreported ??= convs.length < MAX_REPORTED ? 'read' : 'unknown';
    this.onUnread?.();
  };

  /** To be called after a reconnect: the broken connection may have lost read marks, so they must be sent again. */
  onReconnect() {
    this.sentReadMarks.clear();
  }

  /** The ids of the conversations with unread messages. */
  get unread(): string[] {
    return [...this.counts]
      .filter(([id, count]) => countAfter(count, this.lastReadMarks.get(id)) > 0)
      .map(([id]) => id);
  }

  /** Returns a conversation with its current unread count. It stays the same object if nothing has changed. */
  withUnreadCount(conversation: Conversation): Conversation {
    const {id, readTo} = conversation;
    const count = this.counts.get(id);
    if (!count) return this.unreported === 'read' ? conversation.set('unreadCount', 0) : conversation;
    const {last, arrived} = count;
    const unreadCount = countAfter(count, readTo, this.lastReadMarks.get(id));
    const newest = arrived.at(-1) ?? last;
    if (!newest || !isAfter(newest, conversation.newest)) return conversation.set('unreadCount', unreadCount);
    return conversation.merge({unreadCount, newest, lastMessageAt: gmtText(newest.time)});
  }

  /**
   * Whether a read mark must still be sent to the service. If so, it is recorded as sent, and the caller must send it.
   */
  shouldReportRead(id: string, readTo: MessagePosition): boolean {
    const count = this.counts.get(id);
    const isUnread = count ? countAfter(count) > 0 : this.unreported === 'unknown';
    if (!isUnread || this.sentReadMarks.get(id)?.id === readTo.id) return false;
    this.sentReadMarks.set(id, readTo);
    this.lastReadMarks.set(id, readTo);
    return true;
  }
}
