const PATIENCE = 5000;

/** Answers nothing when that is too long for who waits. */
export function withPatience<T>(work: Promise<T>, patience = PATIENCE): Promise<T | undefined> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const end = new Promise<undefined>(resolve => {
    timer = setTimeout(() => resolve(undefined), patience);
  });
  return Promise.race([work, end]).finally(() => clearTimeout(timer));
}
