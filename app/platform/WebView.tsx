import {type Ref, useImperativeHandle, useRef} from 'react';
import {StyleSheet} from 'react-native';
import {WebView as NativeWebView} from 'react-native-webview';
import {isWebAddress} from './webAddress';

export interface WebViewHandle {
  /** Calls a function that one of our pages offers; nothing happens while it isn't loaded. */
  call(name: string, ...args: string[]): void;
}

export interface WebViewProps {
  /** One of `app/webpages`. It stays: where its links lead is not opened. */
  html?: string;
  /** The address of another site's page. */
  uri?: string;
  /** Texts that the page sends. */
  onMessage?: (text: string) => void;
  width: number;
  height: number;
  ref?: Ref<WebViewHandle>;
}

const BLANK = 'about:blank';

// older script engines end a text at these two signs
const literal = (text: string) =>
  JSON.stringify(text)
    .replace(/\u2028/g, '\\u2028')
    .replace(/\u2029/g, '\\u2029');

/** Shows a web page as high as it is told; what stands around it scrolls. */
export function WebView({html, uri = '', onMessage, width, height, ref}: WebViewProps) {
  const view = useRef<NativeWebView>(null);
  useImperativeHandle(
    ref,
    () => ({
      call: (name, ...args) =>
        view.current?.injectJavaScript(`window.${name} && ${name}(${args.map(literal).join()}); true;`),
    }),
    [],
  );
  return (
    <NativeWebView
      ref={view}
      source={html === undefined ? {uri: isWebAddress(uri) ? uri : BLANK} : {html}}
      // what this list leaves out would open outside the application, unasked
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={({url}) => url === BLANK || (html === undefined && isWebAddress(url))}
      onMessage={({nativeEvent}) => onMessage?.(nativeEvent.data)}
      scrollEnabled={false}
      bounces={false}
      containerStyle={[styles.container, {width, height}]}
    />
  );
}

const styles = StyleSheet.create({container: {flex: 0}});
