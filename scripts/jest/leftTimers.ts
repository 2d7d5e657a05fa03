// What a finished test file still waits for would run into the next one, where its modules are gone.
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
