import {keyValueStore} from '@/app/platform/keyValueStore';

const KEY = 'BubbleShowedKeys';

const parse = (text?: string): string[] => (text ? JSON.parse(text) : []);

/** The bubbles that were hidden for good. */
export const getBubbleGuideKeys = (): Promise<string[]> =>
  keyValueStore
    .get(KEY)
    .then(parse)
    .catch(() => []);

/** Stores that a bubble is hidden for good. Returns false if the storage fails. */
export async function hideBubbleGuide(guideKey: string): Promise<boolean> {
  if ((await getBubbleGuideKeys()).includes(guideKey)) return true;
  const add = (text?: string) => JSON.stringify([...new Set([...parse(text), guideKey])]);
  return keyValueStore.update(KEY, add).then(
    () => true,
    () => false,
  );
}
