import NetInfo from '@react-native-community/netinfo';

/** "wifi", "cellular", "none" and the like. */
export const getConnectionType = async (): Promise<string> => (await NetInfo.fetch()).type;

/** Tells each time the device is connected again; answers how to stop. */
export function onReconnected(listener: () => void): () => void {
  let connected = true;
  return NetInfo.addEventListener(state => {
    const before = connected;
    // while the system looks for a network it doesn't know
    connected = state.isConnected ?? before;
    if (connected && !before) listener();
  });
}
