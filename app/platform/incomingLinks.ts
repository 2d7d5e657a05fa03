import {Linking} from 'react-native';

/** The address that launched the application. */
export const getLaunchUrl = async (): Promise<string | undefined> => (await Linking.getInitialURL()) ?? undefined;

/** Addresses that other applications hand over while this one runs; answers how to stop. */
export function onIncomingUrl(listener: (event: {url: string}) => void): () => void {
  const subscription = Linking.addEventListener('url', listener);
  return () => subscription.remove();
}
