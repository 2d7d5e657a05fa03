// Clears the timers that a finished test file leaves behind. They would fire during the next file, when their modules
// are gone.
const left = new Set<ReturnType<typeof setTimeout>>();
const set = globalThis.setTimeout;

const setAndNote = (...asked: Parameters<typeof set>) => {
  const timer = set(...asked);
  left.add(timer);
  return timer;
};
globalThis.setTimeout = Object.assign(setAndNote, set);

afterAll(() => {
  for (const timer of left) clearTimeout(timer);
});
