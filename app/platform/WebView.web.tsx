import {useImperativeHandle, useLayoutEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import type {WebViewProps} from './WebView';
import {isWebAddress, safeAddress, safePage} from './webAddress';

// the same machine has two names: under the other one its pages have an origin that isn't the application's
const TWINS: Record<string, string> = {localhost: '127.0.0.1', '127.0.0.1': 'localhost'};
const twin = location.origin.replace(location.hostname, name => TWINS[name] ?? name);

const moved = (address: string, from: string, to: string) =>
  address === from || address.startsWith(`${from}/`) ? to + address.slice(from.length) : address;
const toFrame = (address: string) => moved(address, location.origin, twin);
const fromFrame = (address: string) => moved(address, twin, location.origin);

function originOf(address: string) {
  try {
    return new URL(address).origin;
  } catch {
    return location.origin;
  }
}

/** What our own pages say to the frame around them, as it can't look into it. */
interface FrameNews {
  /** Where the page stands, and its title. */
  stands?: {address: string; title: string};
  /** Where a link leads that was pressed. */
  wants?: string;
}

function newsIn(text: string): FrameNews | undefined {
  if (!text.startsWith('{"frame":')) return undefined;
  try {
    return JSON.parse(text).frame;
  } catch {
    return undefined;
  }
}

/** Leaves no trace in the history: the browser's back button closes the page, as on phones. */
const go = (frame: HTMLIFrameElement | null, address: string) =>
  frame?.contentWindow?.location.replace(toFrame(safeAddress(address)));

/** A frame that reaches neither the application's page nor what we store. */
export function WebView(props: WebViewProps) {
  const {html, uri = '', onMessage, onLoad, onTitle, mayGo, renderLoading, width, height, ref} = props;
  const frame = useRef<HTMLIFrameElement>(null);
  const address = html === undefined && isWebAddress(uri) ? toFrame(safeAddress(uri)) : undefined;
  const [isLoading, setIsLoading] = useState(renderLoading !== undefined);
  const stand = useRef(uri);
  useImperativeHandle(
    ref,
    () => ({
      // one of our own pages in a frame without an origin: no other name reaches it
      call: (name, ...args) => frame.current?.contentWindow?.postMessage(JSON.stringify({call: name, args}), '*'),
      post: (text, receiver) => frame.current?.contentWindow?.postMessage(text, originOf(toFrame(receiver))),
      reload: () => go(frame.current, stand.current),
    }),
    [],
  );
  const hear = (text: string, origin: string) => {
    const news = newsIn(text);
    if (!news) return onMessage?.(text, fromFrame(origin));
    if (news.stands) {
      stand.current = fromFrame(news.stands.address);
      onTitle?.(news.stands.title);
    }
    const next = fromFrame(news.wants ?? '');
    if (isWebAddress(next) && (mayGo?.(next) ?? true)) go(frame.current, next);
  };
  useLayoutEffect(() => {
    stand.current = uri;
  }, [uri]);
  // in time for the first word of a page that is there at once
  useLayoutEffect(() => {
    // only the window tells who speaks: an origin can be "null"
    const onWord = ({source, data, origin}: MessageEvent) => {
      if (source && source === frame.current?.contentWindow && typeof data === 'string') hear(data, origin);
    };
    addEventListener('message', onWord);
    return () => removeEventListener('message', onWord);
  });
  // with scripts and the application's origin a page could do whatever the application can
  const hasOrigin = address !== undefined && originOf(address) !== location.origin;
  return (
    <View style={height === undefined ? styles.filling : {width, height}}>
      <iframe
        ref={frame}
        title="网页"
        sandbox={hasOrigin ? 'allow-scripts allow-forms allow-same-origin' : 'allow-scripts'}
        srcDoc={html && safePage(html)}
        src={address}
        onLoad={() => {
          setIsLoading(false);
          onLoad?.(stand.current);
        }}
        style={{display: 'block', width: '100%', height: '100%', border: 0}}
      />
      {isLoading && <View style={StyleSheet.absoluteFill}>{renderLoading?.()}</View>}
    </View>
  );
}

const styles = StyleSheet.create({filling: {flex: 1}});
