import type {Conversation, Place} from '../records/Conversation';
import {gmtText} from '../records/times';

/** What the service says by itself, as far as it concerns what is unread; times are long numbers. */
export interface Command {
  unreadMessage?: {convs: {cid: string; unread: number; mid?: string; timestamp?: unknown}[]} | null;
  directMessage?: {cid: string; fromPeerId: string; id: string; timestamp: unknown} | null;
}

interface Count {
  /** As the service counted last, up to this message. */
  unread: number;
  last?: Place;
  /** What has come in since. */
  came: Place[];
}

/** A service that names no more than so many might leave out others; of fewer it has named all. */
const MANY = 50;

const isAfter = (place: Place, mark?: Place) => !mark || place.time > mark.time;

/** How much of a count is left after what was read up to these places. */
function leftOf({unread, last, came}: Count, ...marks: (Place | undefined)[]): number {
  const isNew = (place: Place) => marks.every(mark => isAfter(place, mark));
  return (last && !isNew(last) ? 0 : unread) + came.filter(isNew).length;
}

/**
 * What one client has heard of unread messages, in the order in which it was said. The library counts too, but tells
 * neither of what a new line leaves out nor of numbers that it had already, and goes on from what has been read here.
 */
export class UnreadNews {
  private readonly counts = new Map<string, Count>();
  /** Of conversations that haven't been named. */
  private others?: 'read' | 'unknown';
  /** Up to where the service has been told that each was read, since the line stands. */
  private readonly told = new Map<string, Place>();
  /** The same since the beginning: the service may not say what a reading has left, and a deleted chat forgets it. */
  private readonly read = new Map<string, Place>();
  onUnread?: () => void;

  constructor(private readonly userId: string) {}

  readonly hear = ({unreadMessage, directMessage}: Command) => {
    if (directMessage) {
      const {cid, fromPeerId, id, timestamp} = directMessage;
      if (fromPeerId === this.userId) return;
      const {came, ...count} = this.counts.get(cid) ?? {unread: 0, came: []};
      this.counts.set(cid, {...count, came: [...came, {id, time: Number(timestamp)}]});
    }
    if (!unreadMessage) return;
    const {convs} = unreadMessage;
    for (const {cid, unread, mid, timestamp} of convs) {
      const last = mid && timestamp ? {id: mid, time: Number(timestamp)} : undefined;
      this.counts.set(cid, {unread, last, came: []});
    }
    this.others ??= convs.length < MANY ? 'read' : 'unknown';
    this.onUnread?.();
  };

  /** The line stands again: what was told before may have been lost with it. */
  begin() {
    this.told.clear();
  }

  /** Conversations with something unread. */
  get unread(): string[] {
    return [...this.counts].filter(([id, count]) => leftOf(count, this.read.get(id)) > 0).map(([id]) => id);
  }

  /** The conversation with its number; the same one where that is right. */
  counted(conversation: Conversation): Conversation {
    const {id, readTo} = conversation;
    const count = this.counts.get(id);
    if (!count) return this.others === 'read' ? conversation.set('unreadCount', 0) : conversation;
    const {last, came} = count;
    const unreadCount = leftOf(count, readTo, this.read.get(id));
    const newest = came.at(-1) ?? last;
    if (!newest || !isAfter(newest, conversation.newest)) return conversation.set('unreadCount', unreadCount);
    return conversation.merge({unreadCount, newest, lastMessageAt: gmtText(newest.time)});
  }

  /** Whether the service still has to hear that somebody has read up to there; whoever asks tells it. */
  isToTell(id: string, readTo: Place): boolean {
    const count = this.counts.get(id);
    const isUnread = count ? leftOf(count) > 0 : this.others === 'unknown';
    if (!isUnread || this.told.get(id)?.id === readTo.id) return false;
    this.told.set(id, readTo);
    this.read.set(id, readTo);
    return true;
  }
}
