import {type Ref, useImperativeHandle, useRef, useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {WebView as NativeWebView} from 'react-native-webview';
import {Colors, Sizes} from '@/app/constants/Theme';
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

const SHORT_LIFE = 10_000;
const MOST_SHORT_LIVES = 3;

/**
 * The system may end a page's process when memory is short, and the view stays blank from then on: a new one takes its
 * place. One that ends again and again waits for a press.
 */
function useLives() {
  const [life, setLife] = useState({number: 1, since: Date.now(), shortLives: 0});
  // on iOS a view tells of an end also when it is taken away: only the one that shows counts
  const begin = (shortLives: number) =>
    setLife(now => (now.number === life.number ? {number: life.number + 1, since: Date.now(), shortLives} : now));
  return {
    number: life.number,
    isOver: life.shortLives >= MOST_SHORT_LIVES,
    restart: () => begin(0),
    onEnd: () => begin(Date.now() - life.since < SHORT_LIFE ? life.shortLives + 1 : 0),
  };
}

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
  const life = useLives();
  if (life.isOver) {
    return (
      <View style={{width, height}}>
        <Text accessibilityRole="button" onPress={life.restart} style={styles.restart}>
          点击重新加载
        </Text>
      </View>
    );
  }
  return (
    <NativeWebView
      key={life.number}
      onContentProcessDidTerminate={life.onEnd}
      onRenderProcessGone={life.onEnd}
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

const styles = StyleSheet.create({
  container: {flex: 0},
  restart: {padding: 40, textAlign: 'center', fontSize: Sizes.font14, color: Colors.text75},
});
