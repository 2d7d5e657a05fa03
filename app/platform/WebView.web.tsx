import {useImperativeHandle, useLayoutEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import type {WebViewProps} from './WebView';
import {isWebUrl, securePage, secureUrl} from './webUrl';

// Frames load the local backend's pages under the other name of the same machine. These pages then have another origin
// than the app, and can't read its storage.
const OTHER_HOSTS: Record<string, string> = {localhost: '127.0.0.1', '127.0.0.1': 'localhost'};
const frameOrigin = location.origin.replace(location.hostname, name => OTHER_HOSTS[name] ?? name);

const moved = (address: string, from: string, to: string) =>
  address === from || address.startsWith(`${from}/`) ? to + address.slice(from.length) : address;
const toFrame = (address: string) => moved(address, location.origin, frameOrigin);
const fromFrame = (address: string) => moved(address, frameOrigin, location.origin);

function originOf(address: string) {
  try {
    return new URL(address).origin;
  } catch {
    return location.origin;
  }
}

/** A message from a page of our website in the frame, whose URL `WebView` can't read itself. */
interface PageReport {
  /** Sent when the page loads. */
  stands?: {address: string; title: string};
  /** The address of a link that was pressed. */
  wants?: string;
}

function pageReportIn(text: string): PageReport | undefined {
  if (!text.startsWith('{"frame":')) return undefined;
  try {
    return JSON.parse(text).frame;
  } catch {
    return undefined;
  }
}

/** Loads an address without adding a history entry, so the browser's back button closes the page, as on phones. */
const go = (frame: HTMLIFrameElement | null, address: string) =>
  frame?.contentWindow?.location.replace(toFrame(secureUrl(address)));

/** Shows the page in a frame that can reach neither the app's page nor its storage. */
export function WebView(props: WebViewProps) {
  const {html, uri = '', onMessage, onLoad, onTitle, mayOpen, renderLoading, width, height, ref} = props;
  const frame = useRef<HTMLIFrameElement>(null);
  const address = html === undefined && isWebUrl(uri) ? toFrame(secureUrl(uri)) : undefined;
  const [isLoading, setIsLoading] = useState(renderLoading !== undefined);
  const currentAddress = useRef(uri);
  useImperativeHandle(
    ref,
    () => ({
      // a page from `html` has no origin, so only "*" reaches it
      call: (name, ...args) => frame.current?.contentWindow?.postMessage(JSON.stringify({call: name, args}), '*'),
      post: (text, receiver) => frame.current?.contentWindow?.postMessage(text, originOf(toFrame(receiver))),
      reload: () => go(frame.current, currentAddress.current),
    }),
    [],
  );
  const receive = (text: string, origin: string) => {
    const report = pageReportIn(text);
    if (!report) return onMessage?.(text, fromFrame(origin));
    if (report.stands) {
      currentAddress.current = fromFrame(report.stands.address);
      onTitle?.(report.stands.title);
    }
    const next = fromFrame(report.wants ?? '');
    if (isWebUrl(next) && (mayOpen?.(next) ?? true)) go(frame.current, next);
  };
  useLayoutEffect(() => {
    currentAddress.current = uri;
  }, [uri]);
  // a layout effect, because a page that loads at once may send its first message before other effects run
  useLayoutEffect(() => {
    // identify the sender by its window, because the origin can be "null"
    const onMessageEvent = ({source, data, origin}: MessageEvent) => {
      if (source && source === frame.current?.contentWindow && typeof data === 'string') receive(data, origin);
    };
    addEventListener('message', onMessageEvent);
    return () => removeEventListener('message', onMessageEvent);
  });
  // with scripts and the app's origin, a page could do whatever the app can
  const hasOrigin = address !== undefined && originOf(address) !== location.origin;
  return (
    <View style={height === undefined ? styles.filling : {width, height}}>
      <iframe
        ref={frame}
        title="网页"
        sandbox={hasOrigin ? 'allow-scripts allow-forms allow-same-origin' : 'allow-scripts'}
        srcDoc={html && securePage(html)}
        src={address}
        onLoad={() => {
          setIsLoading(false);
          onLoad?.(currentAddress.current);
        }}
        style={{display: 'block', width: '100%', height: '100%', border: 0}}
      />
      {isLoading && <View style={StyleSheet.absoluteFill}>{renderLoading?.()}</View>}
    </View>
  );
}

const styles = StyleSheet.create({filling: {flex: 1}});
