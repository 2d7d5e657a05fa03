// Clears the timers that a finished test file leaves behind. They would fire during the next file, when their modules
// are gone.
const timers = new Set<ReturnType<typeof setTimeout>>();
const setTimer = globalThis.setTimeout;

const setAndRemember = (...args: Parameters<typeof setTimer>) => {
  const timer = setTimer(...args);
  timers.add(timer);
  return timer;
};
globalThis.setTimeout = Object.assign(setAndRemember, setTimer);

afterAll(() => {
  for (const timer of timers) clearTimeout(timer);
});
