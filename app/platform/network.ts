import NetInfo from '@react-native-community/netinfo';

// nobody reads whether the internet can be reached, which the library would ask strangers
NetInfo.configure({reachabilityShouldRun: () => false});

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

/** Tells whether the device is connected, now and after each change; answers how to stop. */
export const watchConnection = (listener: (isConnected: boolean) => void): (() => void) =>
  NetInfo.addEventListener(({isConnected}) => listener(isConnected ?? true));
