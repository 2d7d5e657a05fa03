import type {Conversation, MessagePosition} from '../records/Conversation';
import {gmtText} from '../records/times';

/** The service's events that change unread counts. Their times are `Long` objects. */
export interface Command {
  unreadMessage?: {convs: {cid: string; unread: number; mid?: string; timestamp?: unknown}[]} | null;
  directMessage?: {cid: string; fromPeerId: string; id: string; timestamp: unknown} | null;
}

interface Count {
  /** The last count from the service, which includes the messages up to `last`. */
  unread: number;
  last?: MessagePosition;
  /** The messages that have arrived since the last count. */
  arrived: MessagePosition[];
}

/** The service may leave out conversations if it names this many. If it names fewer, these are all. */
const MANY = 50;

const isAfter = (place: MessagePosition, mark?: MessagePosition) => !mark || place.time > mark.time;

/** The number of unread messages that are newer than all of these marks. */
function leftOf({unread, last, arrived}: Count, ...marks: (MessagePosition | undefined)[]): number {
  const isNew = (place: MessagePosition) => marks.every(mark => isAfter(place, mark));
  return (last && !isNew(last) ? 0 : unread) + arrived.filter(isNew).length;
}

/**
 * The unread counts that one client has received from the service. The library also counts, but doesn't report
 * conversations that a new connection leaves out, nor unchanged counts, and goes on from 0 after a read on this device.
 */
export class UnreadTracker {
  private readonly counts = new Map<string, Count>();
  /** Whether conversations that the service hasn't named are read. */
  private others?: 'read' | 'unknown';
  /** The read marks that were sent to the service since the last reconnect, by conversation. */
  private readonly reportedReads = new Map<string, MessagePosition>();
  /**
   * The last read mark that was sent for each conversation. It is needed to count, because the service may not report
   * the new count, and a deleted chat loses its `readTo`.
   */
  private readonly read = new Map<string, MessagePosition>();
  onUnread?: () => void;

  constructor(private readonly userId: string) {}

  readonly onCommand = ({unreadMessage, directMessage}: Command) => {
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
    this.others ??= convs.length < MANY ? 'read' : 'unknown';
    this.onUnread?.();
  };

  /**
   * Forgets which read marks were sent, because a broken connection may have lost them. To be called after a reconnect.
   */
  begin() {
    this.reportedReads.clear();
  }

  /** The ids of the conversations with unread messages. */
  get unread(): string[] {
    return [...this.counts].filter(([id, count]) => leftOf(count, this.read.get(id)) > 0).map(([id]) => id);
  }

  /** Returns a conversation with its current unread count. It stays the same object if nothing has changed. */
  withUnreadCount(conversation: Conversation): Conversation {
    const {id, readTo} = conversation;
    const count = this.counts.get(id);
    if (!count) return this.others === 'read' ? conversation.set('unreadCount', 0) : conversation;
    const {last, arrived} = count;
    const unreadCount = leftOf(count, readTo, this.read.get(id));
    const newest = arrived.at(-1) ?? last;
    if (!newest || !isAfter(newest, conversation.newest)) return conversation.set('unreadCount', unreadCount);
    return conversation.merge({unreadCount, newest, lastMessageAt: gmtText(newest.time)});
  }

  /** Whether a read mark must still be sent to the service. The caller sends it, so it is recorded as sent. */
  shouldReportRead(id: string, readTo: MessagePosition): boolean {
    const count = this.counts.get(id);
    const isUnread = count ? leftOf(count) > 0 : this.others === 'unknown';
    if (!isUnread || this.reportedReads.get(id)?.id === readTo.id) return false;
    this.reportedReads.set(id, readTo);
    this.read.set(id, readTo);
    return true;
  }
}
