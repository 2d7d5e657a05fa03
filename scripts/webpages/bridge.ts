interface NativeApp {
  postMessage(text: string): void;
}

/** Sends a text to the application: on phones to the native app, in browsers to the window around the iframe. */
export function sendToApp(text: string) {
  const {ReactNativeWebView: app} = window as {ReactNativeWebView?: NativeApp};
  if (app) app.postMessage(text);
  else parent.postMessage(text, '*');
}

/**
 * Lets the application call these functions: on phones as globals, in browsers by messages from the window around the
 * iframe.
 */
export function exposeToApp(functions: Record<string, (...args: any[]) => void>) {
  Object.assign(window, functions);
  addEventListener('message', ({source, data}) => {
    if (source !== parent || parent === window) return;
    const {call, args} = JSON.parse(data);
    functions[call](...args);
  });
}
