import {loadOnce} from '@/packages/common/useLoaded';

const load = () => import('./actions/line');

/**
 * Does something with the line of messages. Its code comes with who needs it, not with the first screen; answers whether
 * it could be had.
 */
export async function withLine(work: (line: Awaited<ReturnType<typeof load>>) => unknown): Promise<boolean> {
  // a browser without a network has no line either, and asks again when it is back
  const line = await loadOnce(load).catch(() => undefined);
  if (line) await work(line);
  return Boolean(line);
}
