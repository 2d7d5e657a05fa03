import type {Backend} from '@/backend/backend';
import type {Row} from '@/backend/database';
import {messagesIn, unreadMessagesOf} from '@/backend/realtime/conversations';
import {decode} from '@/backend/realtime/frames';
import type {ChatDevice} from './device.fixture';

interface Text {
  device: ChatDevice;
  chat: string;
  at: number;
  /** The text may be lost, because the app ended before it was surely stored. */
  mayBeLost?: boolean;
}

/** A person has read a chat up to the time `until`. */
interface Reading {
  person: string;
  chat: string;
  until: string;
  device: ChatDevice;
  at: number;
}

const TEXT_STORED_AFTER = 700;
/**
 * Milliseconds after which the device has certainly stored a `Reading`. The app saves it late, like all content that
 * can be fetched again.
 */
const READING_STORED_AFTER = 7000;

const wordIn = (text: string) => /·\d+/.exec(text)?.[0] ?? '';

/** Records what was sent and read, and reports the first fault. */
export class MessagingChecker {
  fault?: string;
  readonly story: string[] = [];
  private readonly begun = Date.now();
  private readonly said = new Map<string, Text>();
  /** By device and chat: the service's time of the newest message that the device has received. */
  private readonly received = new Map<ChatDevice, Map<string, string>>();
  /** By person and chat: the service's time of the newest message that the person may have seen. */
  private readonly seen = new Map<string, string>();
  private readings: Reading[] = [];

  constructor(private readonly backend: Backend) {}

  tell = (who: string, what: string) => {
    const seconds = ((Date.now() - this.begun) / 1000).toFixed(1).padStart(6);
    this.story.push(`${seconds} ${who.padEnd(3)} ${what}`);
  };

  fail(what: string) {
    if (this.fault) return;
    this.fault = what;
    this.tell('', `!! ${what}`);
  }

  newWord(device: ChatDevice, chat: string): string {
    const word = `·${100 + this.said.size}`;
    this.said.set(word, {device, chat, at: Date.now()});
    return word;
  }

  /** Called when a device has received data from the service. */
  onReceived = (person: string, device: ChatDevice, text: string) => {
    const {directMessage, unreadMessage, logsMessage} = decode(text);
    const ids = [directMessage?.id, ...(unreadMessage?.convs ?? []).map(({mid}) => mid)];
    for (const id of [...ids, ...(logsMessage?.logs ?? []).map(({msgId}) => msgId)]) {
      const message = this.backend.db.get('Message', id);
      if (!message) continue;
      const {conversation, createdAt} = message;
      const known = this.received.get(device) ?? new Map<string, string>();
      this.received.set(device, known);
      if (createdAt > (known.get(conversation) ?? '')) known.set(conversation, createdAt);
    }
    if (device.chat && !(device.isAway && !device.isBrowser)) this.sees(person, device, [device.chat.id]);
  };

  /** The person may have seen everything that the device has received in these chats. */
  sees(person: string, device: ChatDevice, chats: string[]) {
    for (const chat of chats) {
      const until = this.received.get(device)?.get(chat) ?? '';
      const key = `${person} ${chat}`;
      if (until > (this.seen.get(key) ?? '')) this.seen.set(key, until);
    }
  }

  /** Checks that the service marks only messages as read that the person has seen. */
  checkReadMarks() {
    for (const {user, conversation, until} of this.backend.db.find('ReadMark')) {
      const isSeen = (message: Row<'Message'>) => message.createdAt <= (this.seen.get(`${user} ${conversation}`) ?? '');
      const unseen = this.messages(conversation).find(
        message => message.from !== user && message.createdAt <= until && !isSeen(message),
      );
      if (unseen) this.fail(`${wordIn(unseen.data)} counts as read by ${this.nameOf(user)}, who never saw it`);
    }
  }

  private nameOf = (user: string) => this.backend.db.getOrThrow('_User', user).nickname;

  /** Oldest first. */
  private messages = (chat: string) => messagesIn(this.backend.db, chat).reverse();

  /** The person clears an unread count: all counted messages are read, even those not fetched yet. */
  clears(person: string, device: ChatDevice, chat: string) {
    const {db} = this.backend;
    const until = this.received.get(device)?.get(chat) ?? '';
    const unread = unreadMessagesOf(db, db.getOrThrow('_Conversation', chat), person).filter(
      ({createdAt}) => createdAt <= until,
    );
    const [newest] = unread;
    const isCounted = newest && device.run?.chat(chat).unread === unread.length;
    if (isCounted) this.readings.push({person, chat, until: newest.createdAt, device, at: Date.now()});
  }

  /** The person looks at an open chat: all shown messages are read. */
  reads(person: string, device: ChatDevice, chat: string) {
    const {db} = this.backend;
    const shown = new Set(device.run?.chat(chat).messages.flatMap(({text, isSent}) => (isSent ? wordIn(text) : [])));
    const newest = messagesIn(db, chat).find(({from, data}) => from !== person && shown.has(wordIn(data)));
    if (newest) this.readings.push({person, chat, until: newest.createdAt, device, at: Date.now()});
  }

  /** Texts and `readings` that the device hasn't stored yet may be lost when the app ends. */
  onAppEnd = (device: ChatDevice) => {
    for (const text of this.said.values()) {
      if (text.device === device && Date.now() - text.at < TEXT_STORED_AFTER) text.mayBeLost = true;
    }
    this.readings = this.readings.filter(
      reading => reading.device !== device || Date.now() - reading.at > READING_STORED_AFTER,
    );
  };

  /** Removes the `readings` that the service hasn't received yet, because signing out loses them. */
  onSignOut(device: ChatDevice) {
    this.readings = this.readings.filter(reading => reading.device !== device || this.isKnown(reading));
  }

  private isKnown = ({person, chat, until}: Reading) =>
    (this.backend.db.first('ReadMark', {user: person, conversation: chat})?.until ?? '') >= until;

  /** Checks that a device shows each text once, and keeps the file of a picture until it is sent. */
  checkChat(device: ChatDevice, chat: string) {
    const {run, name} = device;
    if (!run?.signedIn()) return;
    const {messages} = run.chat(chat);
    const words = messages.map(({text}) => wordIn(text));
    const twin = words.find((word, place) => words.indexOf(word) !== place);
    if (twin) this.fail(`${twin} shows twice on ${name}`);
    const lost = messages.find(({isSent, file}) => !isSent && file && !device.files.has(file));
    if (lost) this.fail(`${lost.text} has no picture file any more on ${name}`);
  }

  /** Checks that no text was lost or sent twice. */
  checkService(chats: string[]) {
    const words = chats.flatMap(chat => this.messages(chat).map(({data}) => wordIn(data)));
    const twin = words.find((word, place) => words.indexOf(word) !== place);
    if (twin) this.fail(`${twin} was sent twice`);
    const [lost] = [...this.said].find(([word, {mayBeLost}]) => !mayBeLost && !words.includes(word)) ?? [];
    if (lost) this.fail(`${lost} never arrived at the service`);
  }

  /** Checks a chat that was loaded back to its first message. */
  checkWholeChat(device: ChatDevice, chat: string) {
    const shown = device.run?.chat(chat).messages.map(({text}) => wordIn(text)) ?? [];
    const there = this.messages(chat).map(({data}) => wordIn(data));
    if (shown.join('') !== there.join(''))
      this.fail(`${device.name} shows ${shown.join('')}, the service has ${there.join('')}`);
  }

  /** Checks that both devices and the service have the same unread counts, and that read messages stay read. */
  checkUnreadCounts(person: string, devices: ChatDevice[], chats: string[]) {
    const {db} = this.backend;
    const counts = chats.map(chat => unreadMessagesOf(db, db.getOrThrow('_Conversation', chat), person).length);
    for (const {name, run} of devices) {
      const shown = chats.map(chat => run?.chat(chat).unread);
      if (shown.join() !== counts.join() || run?.unread() !== counts.reduce((sum, count) => sum + count))
        this.fail(
          `${name} counts ${shown.join(' and ')} unread (${run?.unread()} in total), the service ${counts.join(' and ')}`,
        );
    }
    const undone = this.readings.find(reading => reading.person === person && !this.isKnown(reading));
    if (undone)
      this.fail(`${this.nameOf(person)} read a chat on ${undone.device.name}, but the service has no read mark for it`);
  }
}
