import {type ReactElement, type Ref, useEffect, useImperativeHandle, useRef, useState} from 'react';
import {Pressable, StyleSheet, Text, View} from 'react-native';
import {WebView as NativeWebView} from 'react-native-webview';
import {Colors, Sizes} from '@/app/constants/Theme';
import {isWebUrl, securePage, secureUrl} from './webUrl';

export interface WebViewHandle {
  /** Calls a global function of a page from `html`. Does nothing until the page has loaded. */
  call(name: string, ...args: string[]): void;
  /** Sends a text to the page, if the page has the same origin as `address`. */
  post(text: string, address: string): void;
  /** Reloads a page from `uri`. */
  reload(): void;
}

export interface WebViewProps {
  /** The HTML of a page in `app/webpages`. The view doesn't follow its links. */
  html?: string;
  /** The URL of a web page. */
  uri?: string;
  /** Sent with the request for `uri`, but not in browsers. */
  headers?: Record<string, string>;
  /** JavaScript that phones run in each loaded page. */
  script?: string;
  /** Receives each text that the page sends. `address` is the page's URL, in browsers only its origin. */
  onMessage?: (text: string, address: string) => void;
  /**
   * Called when a page has loaded. After the user has followed a link, browsers only know the new URL if it belongs to
   * our website, whose pages report their URLs.
   */
  onLoad?: (address: string) => void;
  /** Called when the page can't be loaded. The view then shows a button to try again. */
  onError?: () => void;
  /** In browsers, only called for pages of our website, which report their titles. */
  onTitle?: (title: string) => void;
  /** Returns whether the page may open an address, in the same window or a new one. */
  mayOpen?: (address: string) => boolean;
  /**
   * Called when the view loads the page again because the system had ended it. Everything that was sent to the page
   * before is lost.
   */
  onRestart?: () => void;
  /** Covers the page until it has loaded for the first time. */
  renderLoading?: () => ReactElement;
  /** The page is an editor: it may open the keyboard without a tap. */
  isEditor?: boolean;
  /** Without a size the view fills its container, and the page scrolls. */
  width?: number;
  height?: number;
  ref?: Ref<WebViewHandle>;
}

const BLANK = 'about:blank';

// older JavaScript engines end a string at U+2028 and U+2029, as at a line feed
const literal = (text: string) =>
  JSON.stringify(text)
    .replace(/\u2028/g, '\\u2028')
    .replace(/\u2029/g, '\\u2029');

const originOf = (address: string) => /^https?:\/\/[^/?#]+/i.exec(address)?.[0].toLowerCase() ?? '';

/**
 * Returns a script that passes `text` to the page if the page's origin is still that of `address`. The event bubbles,
 * because some pages listen at `document`, others at `window`.
 */
const delivery = (text: string, address: string) =>
  `if (location.origin === ${literal(originOf(address))})
    document.dispatchEvent(new MessageEvent('message', {bubbles: true, data: ${literal(text)}}));
  true;`;

const SHORT_LIFE = 10_000;
const MOST_SHORT_LIVES = 3;

/**
 * Replaces the view when the system has ended its page to free memory: the old view would stay blank. A page that ends
 * repeatedly is only loaded again when the user presses a button.
 */
function useRestarts(onRestart?: () => void) {
  const [life, setLife] = useState({number: 1, since: Date.now(), shortLives: 0});
  // iOS also calls `onEnd` for views that were removed before: ignore these calls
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

export function WebView(props: WebViewProps) {
  const {html, uri = '', headers, script, onMessage, onLoad, onError, onTitle, mayOpen, onRestart} = props;
  const {renderLoading, isEditor, width, height, ref} = props;
  const view = useRef<NativeWebView>(null);
  const isLoading = useRef(false);
  /** The https address that last replaced an http one. */
  const lastUpgrade = useRef<string>(undefined);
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
  const life = useRestarts(onRestart);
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
    address === BLANK || (html === undefined && (mayOpen?.(address) ?? true) && isWebUrl(address));
  const go = (address: string) => view.current?.injectJavaScript(`location.href = ${literal(address)}; true;`);
  /**
   * Loads an http address over https instead, and returns whether it did so. If the server redirects back to http, that
   * address is loaded as it is and fails with its own error.
   */
  const upgradeToHttps = (address: string) => {
    const safe = secureUrl(address);
    if (safe === address || safe === lastUpgrade.current) return false;
    lastUpgrade.current = safe;
    go(safe);
    return true;
  };
  return (
    <NativeWebView
      key={life.number}
      onContentProcessDidTerminate={life.onEnd}
      onRenderProcessGone={life.onEnd}
      ref={view}
      source={html === undefined ? {uri: isWebUrl(uri) ? secureUrl(uri) : BLANK, headers} : {html: securePage(html)}}
      injectedJavaScript={script}
      // addresses missing from this list would open outside the app, without a check
      originWhitelist={['*']}
      // frames inside a page of another site may load anything
      onShouldStartLoadWithRequest={({url, isTopFrame}) =>
        (html === undefined && isTopFrame === false) || (isAllowed(url) && !upgradeToHttps(url))
      }
      // without this, Android opens new windows outside the app
      onOpenWindow={({nativeEvent: {targetUrl}}) => {
        if (isAllowed(targetUrl)) go(secureUrl(targetUrl));
      }}
      onMessage={({nativeEvent}) => onMessage?.(nativeEvent.data, nativeEvent.url)}
      onLoadStart={() => {
        isLoading.current = true;
      }}
      onLoad={({nativeEvent: {url, title}}) => {
        lastUpgrade.current = undefined;
        if (title) onTitle?.(title);
        // iOS also calls this for navigation within a page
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
