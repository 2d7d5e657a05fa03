import {advanceClock, pickRandom} from '../writing/time.fixture';
import {endsWithin, repeatByWeight} from '../writing/writer.fixture';
import type {MessagingChecker} from './checker.fixture';
import {ChatDevice, type ChatWorld} from './device.fixture';

/** One person with a browser and a phone, who may use both at once. */
export class Person {
  readonly devices: ChatDevice[];
  /** The device for the next action. `step` chooses it at random. */
  private current: ChatDevice;

  constructor(
    readonly id: string,
    letter: string,
    private readonly world: ChatWorld,
    private readonly checker: MessagingChecker,
    private readonly newSession: () => string,
    readonly chats: string[],
  ) {
    const heard = (device: ChatDevice, text: string) => checker.onReceived(id, device, text);
    this.devices = [true, false].map(
      isBrowser => new ChatDevice(`${letter}${isBrowser ? 'B' : 'P'}`, isBrowser, world, heard, checker.onAppEnd),
    );
    this.current = this.devices[0];
  }

  private chance = (share: number) => this.world.random() < share;
  private tell = (what: string) => this.world.tell(this.current.name, what);

  private get run() {
    return this.current.run!;
  }

  async begin() {
    for (const device of this.devices) {
      this.current = device;
      device.start();
      await advanceClock(1000);
      await this.signIn();
    }
  }

  async step() {
    this.current = pickRandom(this.world.random, this.devices);
    const {current} = this;
    if (!current.window) {
      this.tell('starts');
      current.start();
      // wait until the saved state is restored
      return advanceClock(1000);
    }
    if (this.chance(current.base.isOnline ? 0.05 : 0.4)) return current.setOnline(!current.base.isOnline);
    if (current.isAway) return this.chance(0.6) && current.setAway(false);
    if (this.run.signedIn() !== this.id) return this.signIn();
    // sometimes the app ends a few storage writes later, so that only a part of its state is saved
    if (this.chance(0.02)) current.window.writesLeft = 1 + Math.floor(4 * this.world.random());
    await pickRandom(this.world.random, current.chat ? this.inChat : this.atHome)();
  }

  private async signIn() {
    this.tell('signs in');
    await endsWithin(this.run.signIn(this.newSession()), 20_000);
  }

  private readonly openChat = async () => {
    const {current, world} = this;
    const id = pickRandom(world.random, this.chats);
    if (!this.run.knows(id)) return this.showList();
    this.tell(`opens chat ${this.chats.indexOf(id) + 1}`);
    current.chat = {id, close: this.run.openChat(id)};
    this.checker.sees(this.id, current, [id]);
  };

  private readonly closeChat = async () => {
    const {current} = this;
    this.tell('goes back');
    this.look();
    current.chat?.close();
    current.chat = undefined;
  };

  /** Marks the messages in all visible chats as read. */
  look() {
    for (const device of this.devices) {
      const {chat, run, isAway} = device;
      if (!chat || isAway || !run?.chat(chat.id).isEntered) continue;
      this.checker.sees(this.id, device, [chat.id]);
      this.checker.reads(this.id, device, chat.id);
    }
  }

  private readonly say = async () => {
    const {current, checker} = this;
    const {id} = current.chat!;
    const word = checker.newWord(current, id);
    this.tell(`says ${word}`);
    this.run.say(id, word);
  };

  private readonly sendPicture = async () => {
    const {current, checker} = this;
    const {id} = current.chat!;
    const word = checker.newWord(current, id);
    const file = `/wexa/image/${word}.png`;
    current.files.add(file);
    this.tell(`sends the picture ${word}`);
    this.run.sendPicture(id, word, file);
  };

  private readonly sendAgain = async () => {
    const count = this.run.sendAgain(this.current.chat!.id);
    if (count) this.tell(`sends ${count} again`);
  };

  private readonly showList = async () => {
    this.tell('looks at the list');
    this.run.showList();
  };

  private readonly clearAll = async () => {
    const {current, chats, checker} = this;
    this.tell('clears all');
    checker.sees(this.id, current, chats);
    for (const chat of chats) checker.clears(this.id, current, chat);
    this.run.clearAll();
  };

  private readonly signOut = async () => {
    const {current, checker} = this;
    const isPurge = this.chance(0.3);
    this.tell(isPurge ? 'clears the cache' : 'signs out');
    await endsWithin(isPurge ? this.run.clearCache() : this.run.signOut(), 10_000);
    checker.onSignOut(current);
  };

  private readonly end = async () => this.current.window?.end();

  private readonly lookAway = async () => {
    const {current} = this;
    current.setAway(true);
    // sometimes the app stays in the background; usually it returns within a second
    if (this.chance(0.3)) return;
    await advanceClock(100 + 900 * this.world.random());
    current.setAway(false);
  };

  private readonly cut = async () => this.current.cut();

  /** Breaks the connection, then briefly puts the app into the background or cuts the network, up to three times. */
  private readonly flicker = async () => {
    const {current, world} = this;
    const isNetwork = this.chance(0.5);
    const setGone = (isGone: boolean) => (isNetwork ? current.setOnline(!isGone) : current.setAway(isGone));
    current.cut();
    for (let times = 1 + Math.floor(3 * world.random()); times > 0; times -= 1) {
      await advanceClock(2000 * world.random());
      setGone(true);
      await advanceClock(1000 * world.random());
      setGone(false);
    }
  };

  private readonly inChat = repeatByWeight([
    [this.say, 8],
    [this.closeChat, 6],
    [this.sendPicture, 2],
    [this.sendAgain, 2],
    [this.lookAway, 3],
    [this.cut, 2],
    [this.flicker, 2],
    [this.end, 1],
  ]);
  private readonly atHome = repeatByWeight([
    [this.openChat, 8],
    [this.showList, 2],
    [this.clearAll, 2],
    [this.lookAway, 3],
    [this.cut, 2],
    [this.flicker, 2],
    [this.end, 2],
    [this.signOut, 1],
  ]);

  /** Closes open chats and leaves both devices running with a good connection. */
  async rest() {
    for (const device of this.devices) {
      this.current = device;
      device.setOnline(true);
      if (!device.window) device.start();
      device.window!.writesLeft = Number.POSITIVE_INFINITY;
      device.setAway(false);
      if (device.chat) this.closeChat();
    }
    await advanceClock(2000);
    for (const device of this.devices) {
      this.current = device;
      if (this.run.signedIn() !== this.id) await this.signIn();
    }
  }

  /** Resends until no message has failed. */
  async sendRest() {
    for (const device of this.devices) {
      for (const chat of this.chats) {
        let tries = 0;
        while (device.run?.sendAgain(chat)) {
          tries += 1;
          // the first try may fail: the app only notices then that the connection is dead
          if (tries > 2)
            return this.checker.fail(`${device.name} can’t send its failed messages, even with a good connection`);
          await advanceClock(30_000);
        }
      }
    }
  }

  /** Sends one more message from each device. */
  async sayLast() {
    for (const device of this.devices) {
      const word = this.checker.newWord(device, this.chats[0]);
      this.world.tell(device.name, `says ${word} at last`);
      await endsWithin(device.run!.say(this.chats[0], word), 30_000);
    }
    await this.sendRest();
  }

  /** Loads all chats back to their first message and checks them. */
  async checkAllChats() {
    for (const device of this.devices) {
      await endsWithin(device.run!.showList(), 10_000);
      for (const chat of this.chats) {
        const close = device.run!.openChat(chat);
        await advanceClock(2000);
        let hasMore = true;
        while (hasMore) {
          hasMore = false;
          await endsWithin(
            device.run!.showOlder(chat).then(more => {
              hasMore = more;
            }),
            10_000,
          );
        }
        close();
        this.checker.checkWholeChat(device, chat);
      }
    }
  }
}
