import NetInfo from '@react-native-community/netinfo';

// otherwise the library sends requests to another company's server to check the connection
NetInfo.configure({reachabilityShouldRun: () => false});

/** "wifi", "cellular", "none" and the like. */
export const getConnectionType = async (): Promise<string> => (await NetInfo.fetch()).type;

/** Calls `listener` each time the device is connected again. Returns a function that removes `listener`. */
export function onReconnected(listener: () => void): () => void {
  let connected = true;
  return NetInfo.addEventListener(state => {
    const before = connected;
    // `isConnected` is null while the system is still looking for a network
    connected = state.isConnected ?? before;
    if (connected && !before) listener();
  });
}

/**
 * Calls `listener` with whether the device is connected, now and after each change. Returns a function that removes
 * `listener`.
 */
export const watchConnection = (listener: (isConnected: boolean) => void): (() => void) =>
  NetInfo.addEventListener(({isConnected}) => listener(isConnected ?? true));
