interface NativeApp {
  postMessage(text: string): void;
}

/** Sends a text to the application that shows the page: a native one, or the window around the frame. */
export function tell(text: string) {
  const {ReactNativeWebView: app} = window as {ReactNativeWebView?: NativeApp};
  if (app) app.postMessage(text);
  else parent.postMessage(text, '*');
}

/** Functions that the application may call: as globals on phones, by message from the window around the frame. */
export function offer(functions: Record<string, (...args: any[]) => void>) {
  Object.assign(window, functions);
  addEventListener('message', ({source, data}) => {
    if (source !== parent || parent === window) return;
    const {call, args} = JSON.parse(data);
    functions[call](...args);
  });
}
