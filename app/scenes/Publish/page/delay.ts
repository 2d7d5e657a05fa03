/** Calls `work` once, `time` milliseconds after `start`. */
export class Delay {
  private timer?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly work: () => void,
    private readonly time: number,
  ) {}

  get isRunning() {
    return this.timer !== undefined;
  }

  /** Does nothing while the delay is running. */
  start() {
    this.timer ??= setTimeout(() => {
      this.timer = undefined;
      this.work();
    }, this.time);
  }

  restart() {
    this.stop();
    this.start();
  }

  stop() {
    clearTimeout(this.timer);
    this.timer = undefined;
  }
}
