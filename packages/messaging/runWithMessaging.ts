import {loadOnce} from '@/packages/common/useLazyModule';

const load = () => import('./actions/connection');

/**
 * Runs `work` with the module `actions/connection`, which is loaded late because the first screen doesn't need it.
 * Resolves with whether it could be loaded.
 */
export async function runWithMessaging(
  work: (messaging: Awaited<ReturnType<typeof load>>) => unknown,
): Promise<boolean> {
  // offline a browser may fail to load the module; the next call tries again
  const messaging = await loadOnce(load).catch(() => undefined);
  if (messaging) await work(messaging);
  return Boolean(messaging);
}
