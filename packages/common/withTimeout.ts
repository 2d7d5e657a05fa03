const TIMEOUT = 5000;

/** Resolves with undefined if `work` takes longer than `patience`, in milliseconds. */
export function withTimeout<T>(work: Promise<T>, patience = TIMEOUT): Promise<T | undefined> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const end = new Promise<undefined>(resolve => {
    timer = setTimeout(() => resolve(undefined), patience);
  });
  return Promise.race([work, end]).finally(() => clearTimeout(timer));
}
