const TIMEOUT = 5000;

/** Resolves with undefined if `work` takes longer than `timeout` milliseconds. */
export function withTimeout<T>(work: Promise<T>, timeout = TIMEOUT): Promise<T | undefined> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const end = new Promise<undefined>(resolve => {
    timer = setTimeout(() => resolve(undefined), timeout);
  });
  return Promise.race([work, end]).finally(() => clearTimeout(timer));
}
