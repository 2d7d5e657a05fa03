import {type ReactElement, type Ref, useEffect, useImperativeHandle, useRef, useState} from 'react';
import {Pressable, StyleSheet, Text, View} from 'react-native';
import {WebView as NativeWebView} from 'react-native-webview';
import {Colors, Sizes} from '@/app/constants/Theme';
import {isWebAddress, safeAddress, safePage} from './webAddress';

export interface WebViewHandle {
  /** Calls a function that one of our pages (`html`) offers; nothing happens while it isn't loaded. */
  call(name: string, ...args: string[]): void;
  /** Sends a text to the page, if it comes from the same place as this address. */
  post(text: string, address: string): void;
  /** Loads the page of another site once more. */
  reload(): void;
}

export interface WebViewProps {
  /** One of `app/webpages`. It stays: where its links lead is not opened. */
  html?: string;
  /** The address of another site's page. */
  uri?: string;
  /** Go with the request for `uri`; browsers send none. */
  headers?: Record<string, string>;
  /** Runs in each page of another site once it stands; not in browsers. */
  script?: string;
  /** Texts that the page sends, and where it stands. */
  onMessage?: (text: string, address: string) => void;
  /** A page stands. In browsers only our own pages tell where a link has led to. */
  onLoad?: (address: string) => void;
  /** The page can't be loaded; a press on what shows in its place tries again. */
  onError?: () => void;
  /** In browsers only our own pages tell their title. */
  onTitle?: (title: string) => void;
  /** Whether the page may go where it wants to go, in a new window or in this one. */
  mayGo?: (address: string) => boolean;
  /** The system had ended the page, and it loads anew: what it was told is lost. */
  onRestart?: () => void;
  /** Covers the page until it has loaded first. */
  renderLoading?: () => ReactElement;
  /** The page is written in: it may call the keyboard itself. */
  isEditor?: boolean;
  /** Without a size the view fills its container, and the page scrolls. */
  width?: number;
  height?: number;
  ref?: Ref<WebViewHandle>;
}

const BLANK = 'about:blank';

// older script engines end a text at these two signs
const literal = (text: string) =>
  JSON.stringify(text)
    .replace(/\u2028/g, '\\u2028')
    .replace(/\u2029/g, '\\u2029');

const originOf = (address: string) => /^https?:\/\/[^/?#]+/i.exec(address)?.[0].toLowerCase() ?? '';

/**
 * The page may have changed since: it looks itself whether the text is for it. Some pages listen at the document, others
 * at the window, which the event reaches next.
 */
const delivery = (text: string, address: string) =>
  `if (location.origin === ${literal(originOf(address))})
    document.dispatchEvent(new MessageEvent('message', {bubbles: true, data: ${literal(text)}}));
  true;`;

const SHORT_LIFE = 10_000;
const MOST_SHORT_LIVES = 3;

/**
 * The system may end a page's process when memory is short, and the view stays blank from then on: a new one takes its
 * place. One that ends again and again waits for a press.
 */
function useLives(onRestart?: () => void) {
  const [life, setLife] = useState({number: 1, since: Date.now(), shortLives: 0});
  // on iOS a view tells of an end also when it is taken away: only the one that shows counts
  const begin = (shortLives: number) =>
    setLife(now => (now.number === life.number ? {number: life.number + 1, since: Date.now(), shortLives} : now));
  const isOver = life.shortLives >= MOST_SHORT_LIVES;
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each new view
  useEffect(() => {
    if (life.number > 1 && !isOver) onRestart?.();
  }, [life.number, isOver]);
  return {
    number: life.number,
    isOver,
    restart: () => begin(0),
    onEnd: () => begin(Date.now() - life.since < SHORT_LIFE ? life.shortLives + 1 : 0),
  };
}

const TryAgain = ({onPress}: {onPress: () => void}) => (
  <Pressable accessibilityRole="button" onPress={onPress} style={styles.again}>
    <Text style={styles.againText}>点击重新加载</Text>
  </Pressable>
);

/** Shows a web page. */
export function WebView(props: WebViewProps) {
  const {html, uri = '', headers, script, onMessage, onLoad, onError, onTitle, mayGo, onRestart} = props;
  const {renderLoading, isEditor, width, height, ref} = props;
  const view = useRef<NativeWebView>(null);
  const isLoading = useRef(false);
  /** Where the page was led to over https in place of http. */
  const ledTo = useRef<string>(undefined);
  useImperativeHandle(
    ref,
    () => ({
      call: (name, ...args) =>
        view.current?.injectJavaScript(`window.${name} && ${name}(${args.map(literal).join()}); true;`),
      post: (text, address) => view.current?.injectJavaScript(delivery(text, address)),
      reload: () => view.current?.reload(),
    }),
    [],
  );
  const life = useLives(onRestart);
  const fills = height === undefined;
  const size = fills ? styles.filling : [styles.sized, {width, height}];
  if (life.isOver) {
    return (
      <View style={size}>
        <TryAgain onPress={life.restart} />
      </View>
    );
  }
  const isAllowed = (address: string) =>
    address === BLANK || (html === undefined && (mayGo?.(address) ?? true) && isWebAddress(address));
  const go = (address: string) => view.current?.injectJavaScript(`location.href = ${literal(address)}; true;`);
  /** Once: a place that answers by http alone sends back there, and the page fails as itself. */
  const leadsToSafe = (address: string) => {
    const safe = safeAddress(address);
    if (safe === address || safe === ledTo.current) return false;
    ledTo.current = safe;
    go(safe);
    return true;
  };
  return (
    <NativeWebView
      key={life.number}
      onContentProcessDidTerminate={life.onEnd}
      onRenderProcessGone={life.onEnd}
      ref={view}
      source={
        html === undefined ? {uri: isWebAddress(uri) ? safeAddress(uri) : BLANK, headers} : {html: safePage(html)}
      }
      injectedJavaScript={script}
      // what this list leaves out would open outside the application, unasked
      originWhitelist={['*']}
      // what a page of another site shows within itself is its own affair
      onShouldStartLoadWithRequest={({url, isTopFrame}) =>
        (html === undefined && isTopFrame === false) || (isAllowed(url) && !leadsToSafe(url))
      }
      // without this, Android opens it outside
      onOpenWindow={({nativeEvent: {targetUrl}}) => {
        if (isAllowed(targetUrl)) go(safeAddress(targetUrl));
      }}
      onMessage={({nativeEvent}) => onMessage?.(nativeEvent.data, nativeEvent.url)}
      onLoadStart={() => {
        isLoading.current = true;
      }}
      onLoad={({nativeEvent: {url, title}}) => {
        ledTo.current = undefined;
        if (title) onTitle?.(title);
        // iOS also tells of moves within a page
        if (isLoading.current) onLoad?.(url);
        isLoading.current = false;
      }}
      onError={() => onError?.()}
      renderError={() => (
        <View style={StyleSheet.absoluteFill}>
          <TryAgain onPress={() => view.current?.reload()} />
        </View>
      )}
      startInLoadingState={renderLoading !== undefined}
      renderLoading={() => <View style={[StyleSheet.absoluteFill, styles.cover]}>{renderLoading?.()}</View>}
      scrollEnabled={fills}
      bounces={false}
      overScrollMode="never"
      keyboardDisplayRequiresUserAction={!isEditor}
      containerStyle={size}
    />
  );
}

const styles = StyleSheet.create({
  sized: {flex: 0},
  filling: {flex: 1},
  cover: {backgroundColor: Colors.white},
  again: {flex: 1, backgroundColor: Colors.white},
  againText: {padding: 40, textAlign: 'center', fontSize: Sizes.font14, color: Colors.text75},
});
