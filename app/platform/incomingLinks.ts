import {Linking} from 'react-native';

export const getLaunchUrl = async (): Promise<string | undefined> => (await Linking.getInitialURL()) ?? undefined;

/**
 * Calls `listener` with URLs that other apps open while this one is running. Returns a function that removes
 * `listener`.
 */
export function onIncomingUrl(listener: (event: {url: string}) => void): () => void {
  const subscription = Linking.addEventListener('url', listener);
  return () => subscription.remove();
}
