const browser = globalThis.navigator as Navigator & {connection?: {type?: string}};

export const getConnectionType = async () => (browser.onLine ? (browser.connection?.type ?? 'other') : 'none');

export function onReconnected(listener: () => void) {
  window.addEventListener('online', listener);
  return () => window.removeEventListener('online', listener);
}

export function watchConnection(listener: (isConnected: boolean) => void) {
  const tell = () => listener(browser.onLine);
  tell();
  window.addEventListener('online', tell);
  window.addEventListener('offline', tell);
  return () => {
    window.removeEventListener('online', tell);
    window.removeEventListener('offline', tell);
  };
}
