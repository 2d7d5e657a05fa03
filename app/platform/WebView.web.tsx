import {useImperativeHandle, useLayoutEffect, useRef} from 'react';
import type {WebViewProps} from './WebView';
import {isWebAddress} from './webAddress';

/** A frame of an origin of its own: its page reaches neither ours nor what we store. */
export function WebView({html, uri = '', onMessage, width, height, ref}: WebViewProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  useImperativeHandle(
    ref,
    () => ({
      call: (name, ...args) => frame.current?.contentWindow?.postMessage(JSON.stringify({call: name, args}), '*'),
    }),
    [],
  );
  // in time for the first word of a page that is there at once
  useLayoutEffect(() => {
    // the frame's origin is always "null"; only the window tells who speaks
    const hear = ({source, data}: MessageEvent) => {
      if (source && source === frame.current?.contentWindow && typeof data === 'string') onMessage?.(data);
    };
    addEventListener('message', hear);
    return () => removeEventListener('message', hear);
  }, [onMessage]);
  return (
    <iframe
      ref={frame}
      title="网页"
      sandbox="allow-scripts"
      srcDoc={html}
      src={html === undefined && isWebAddress(uri) ? uri : undefined}
      style={{display: 'block', width, height, border: 0}}
    />
  );
}
