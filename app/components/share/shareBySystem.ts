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
  /** Of a picture. */
  images?: string;
  imageUrl?: string;
}

/**
 * Stands in for the share module in builds without it: the system's own sheet, or, where there is none, a copied link.
 * Answers the result as the module tells it, or nothing when it can't be known or has been shown.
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
    // Android doesn't say what became of it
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
