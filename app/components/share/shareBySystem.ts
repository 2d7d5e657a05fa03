import {setStringAsync} from 'expo-clipboard';
import {Share} from 'react-native';
import {showToast} from '@/app/components/overlays/Toast';
import {isBrowser, osName} from '@/app/platform/os';

const SUCCESS = 0;
const FAILURE = 1;
const CANCELLED = 2;

interface Shared {
  title?: string;
  text?: string;
  url?: string;
  /** The URL of a picture. On Android, `imageUrl` is set instead. */
  images?: string;
  imageUrl?: string;
}

/**
 * Replaces the native share module in builds without it: opens the system's share sheet, or copies the link in browsers
 * without one. Resolves with the module's `resultType`, or undefined if the result is unknown or already shown.
 */
export async function shareBySystem(params: Shared | string): Promise<number | undefined> {
  const {
    title = '',
    text = '',
    url,
    images,
    imageUrl,
  }: Shared = typeof params === 'string' ? JSON.parse(params) : params;
  const link = url ?? images ?? imageUrl ?? '';
  try {
    if (isBrowser && !('share' in navigator)) return await copy(link);
    const hasLink = isBrowser || osName === 'ios';
    const content = hasLink ? {title, message: text, url: link} : {title, message: [title, link].join('\n')};
    const {action} = (await Share.share(content)) ?? {};
    if (action === Share.dismissedAction) return CANCELLED;
    // Android doesn't report the result
    return hasLink ? SUCCESS : undefined;
  } catch (error) {
    return (error as Error).name === 'AbortError' ? CANCELLED : FAILURE;
  }
}

async function copy(link: string) {
  if (!(await setStringAsync(link))) return FAILURE;
  showToast({text: '复制成功', type: 'success'});
  return undefined;
}
