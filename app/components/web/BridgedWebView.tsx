import {useEffect, useRef} from 'react';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {osName} from '@/app/platform/os';
import {WebView, type WebViewHandle} from '@/app/platform/WebView';
import {open} from '@/app/router';
import {LinkRouter} from '@/app/services/LinkRouter';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {activeUserAndToken, isUserLogined} from '@/packages/user/selectors/session';
import {mayReceiveSessionToken} from './mayReceiveSessionToken';
import {readPageMessage} from './pageMessage';
import {pageScript} from './pageScript';

interface BridgedWebViewProps {
  url: string;
  /** On phones, requests the page from the server even if a copy is cached. */
  noCache?: boolean;
  onTitleChange?: (title: string) => void;
}

const session = {
  props: state => ({token: activeUserAndToken(state).token, isUserLogined: isUserLogined(state)}),
} satisfies ContainerSpec;

/** Removes the scheme and a slash at the end. */
const withoutScheme = (address: string) => address.replace(/^https?:\/\//, '').replace(/\/$/, '');

function BridgedPage(props: BridgedWebViewProps & ProvidedProps<typeof session>) {
  const {url, noCache, onTitleChange, token, isUserLogined: isLogined} = props;
  const page = useRef<WebViewHandle>(null);
  /** The URL of the loaded page, which may differ from `url` after a redirect. */
  const currentUrl = useRef<string>(undefined);

  const post = (message: {type: string; token?: string}, address: string) =>
    page.current?.post(JSON.stringify({...message, platform: osName}), address);
  const sendInit = () => {
    const {current: address} = currentUrl;
    if (!address) return;
    post({type: 'web_init', token: isLogined && mayReceiveSessionToken(address) ? token : undefined}, address);
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: only signing in sends the token again
  useEffect(() => {
    if (isLogined) sendInit();
  }, [isLogined]);

  return (
    <WebView
      key={url}
      ref={page}
      uri={url}
      headers={noCache ? NO_CACHE : undefined}
      script={pageScript}
      renderLoading={Loading}
      onTitle={onTitleChange}
      onLoad={address => {
        currentUrl.current = address;
        sendInit();
      }}
      onMessage={(text, address) => {
        const {type} = readPageMessage(text);
        if (type === 'ask_platform') post({type: 'reply_platform'}, address);
        else if (type === 'jump_login') open('LOGIN_VIEW');
      }}
      mayOpen={address => {
        if (withoutScheme(address) === withoutScheme(url)) return true;
        LinkRouter.openLinkingUrl({url: address, showInWeb: false, useWebLinking: true});
        return false;
      }}
    />
  );
}

const NO_CACHE = {'Cache-Control': 'no-cache'};
const Loading = () => <LoadingView style={{flex: 1}} />;

/** Shows one of our web pages and exchanges messages with it. Its links open in scenes or pages of their own. */
export const BridgedWebView = (own: BridgedWebViewProps) => (
  <Container spec={session} component={BridgedPage} {...own} />
);
