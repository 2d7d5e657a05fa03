// All tests run at the same moment in China, so that they pass on every day and in every time zone.
// TEST_TIME=2027-02-28T16:20:00Z sets another moment, TEST_TIME=now the real one.
const {TEST_TIME = '2027-03-17T02:00:00Z'} = process.env;
process.env.TZ = 'Asia/Shanghai';
// child processes inherit this variable, so that their clocks agree
process.env.TEST_CLOCK_AHEAD ??= String(TEST_TIME === 'now' ? 0 : Date.parse(TEST_TIME) - Date.now());

/** Uses nothing defined outside, because `clockScript` also runs this function in browser pages. */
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
if (Number.isNaN(ahead))
  throw new Error(`TEST_TIME must be "now" or a time like 2027-02-28T16:20:00Z, but is ${TEST_TIME}`);
moveClock(ahead);

module.exports = {clockScript: `(${moveClock})(${ahead});`};
