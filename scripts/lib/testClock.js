// Tests live on one day in China, where their school is: what passes today passes on every other day, and everywhere.
// TEST_TIME=2027-02-28T16:20:00Z tries another moment, TEST_TIME=now the real one.
const {TEST_TIME = '2027-03-17T02:00:00Z'} = process.env;
process.env.TZ = 'Asia/Shanghai';
// the same for all programs that the first one starts, so that their clocks agree
process.env.TEST_CLOCK_AHEAD ??= String(TEST_TIME === 'now' ? 0 : Date.parse(TEST_TIME) - Date.now());

/** Runs in browsers, too. */
function moveClock(ahead) {
  const {now} = Date;
  Date.now = () => now() + ahead;
  const moved = new Proxy(Date, {
    construct: (real, given, made) => Reflect.construct(real, given.length ? given : [real.now()], made),
    apply: real => new Date(real.now()).toString(),
  });
  Date.prototype.constructor = moved;
  globalThis.Date = moved;
}

const ahead = Number(process.env.TEST_CLOCK_AHEAD);
if (Number.isNaN(ahead)) throw new Error(`TEST_TIME is no time: ${TEST_TIME}`);
moveClock(ahead);

module.exports = {clockScript: `(${moveClock})(${ahead});`};
