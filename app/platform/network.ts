import NetInfo from '@react-native-community/netinfo';

/** "wifi", "cellular", "none" and the like. */
export const getConnectionType = async (): Promise<string> => (await NetInfo.fetch()).type;

/** Tells each time the device is connected again; answers how to stop. */
export function onReconnected(listener: () => void): () => void {
  let connected: boolean | null = true;
  return NetInfo.addEventListener(state => {
    if (state.isConnected && connected === false) listener();
    connected = state.isConnected;
  });
}
