import {useRef, useState} from 'react';
import {ScrollView, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {RichTextView} from '@/app/components/RichTextView';
import {useShareResults} from '@/app/components/share/ShareService';
import {sharePage} from '@/app/components/share/sharePage';
import {TouchButton} from '@/app/components/TouchButton';
import {useServiceDesk} from '@/app/components/useServiceDesk';
import {mayReceiveSessionToken} from '@/app/components/web/mayReceiveSessionToken';
import {readPageMessage} from '@/app/components/web/pageMessage';
import {shareablePageScript} from '@/app/components/web/pageScript';
import {Colors, Sizes} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import {WebView, type WebViewHandle} from '@/app/platform/WebView';
import {formatHtml} from '@/app/services/HtmlTextUtils';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {activeUserAndToken, isUserLogined} from '@/packages/user/selectors/session';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    BANNER_DETAIL: BannerDetailProps;
  }
}

interface BannerDetailProps {
  /** If missing, `html` is shown. */
  url?: string;
  /** The title of the page. If missing, the title of the web page shows. */
  title?: string;
  /** The picture that is shared with the page. */
  bannerImage?: string;
  html?: string;
  contentTitle?: string;
  /** "campus_support" shows a button to apply for managing the campus of one's school. */
  btnType?: string;
  /** Style of the navigation bar. */
  containerStyle?: StyleProp<ViewStyle>;
}

const session = {
  props: state => ({token: activeUserAndToken(state).token, isUserLogined: isUserLogined(state)}),
} satisfies ContainerSpec;

const Loading = () => <LoadingView style={{flex: 1}} />;

const BannerDetailScene = (own: BannerDetailProps) => <Container spec={session} component={BannerDetail} {...own} />;
export default BannerDetailScene;

/** A web page opened from a banner, a notice or a link. Its links open in the same view. */
function BannerDetail(props: BannerDetailProps & ProvidedProps<typeof session>) {
  const {url, title, bannerImage, html, contentTitle, btnType, containerStyle, token, isUserLogined: isLogined} = props;
  const page = useRef<WebViewHandle>(null);
  const shareText = useRef('默认的h5分享文案');
  const [webTitle, setWebTitle] = useState('');
  const desk = useServiceDesk('schoolGuide');
  useShareResults();

  const onLoad = (address: string) => {
    if (isLogined && mayReceiveSessionToken(address))
      page.current?.post(JSON.stringify({type: 'login_token', token}), address);
  };
  const onMessage = (message: string, address: string) => {
    const {type, text} = readPageMessage(message);
    if (type === 'share_text' && typeof text === 'string') shareText.current = text;
    if (type === 'ask-platform') {
      page.current?.post(JSON.stringify({type: 'reply-platform', platform: osName}), address);
    }
  };
  const share = () =>
    sharePage({shareUrl: url ?? '', title: webTitle, text: shareText.current, picture: bannerImage, isWebPage: true});
  return (
    <View style={styles.page}>
      <View style={styles.spacer} />
      {url ? (
        <WebView
          ref={page}
          uri={url}
          script={shareablePageScript}
          renderLoading={Loading}
          onTitle={setWebTitle}
          onLoad={onLoad}
          onMessage={onMessage}
        />
      ) : (
        <ScrollView bounces={false} showsVerticalScrollIndicator={false}>
          <RichTextView type="bannerDetail" content={formatHtml(html)} title={contentTitle} feedId={html} />
        </ScrollView>
      )}
      {btnType === 'campus_support' && (
        <TouchButton changeOpacity onPress={desk.ask} style={styles.button}>
          <Text style={styles.buttonText}>申请成为校园负责人</Text>
        </TouchButton>
      )}
      {desk.isPreparing && <LoadingView style={styles.loading} />}
      <NavBar
        showLeftImage
        title={title || webTitle}
        containerStyle={containerStyle}
        showRightText={Boolean(url)}
        rightText="分享"
        rightClickEvent={url ? share : undefined}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  spacer: {height: NAV_BAR_HEIGHT},
  button: {
    height: 50 + PAGE_PADDING_BOTTOM,
    paddingBottom: PAGE_PADDING_BOTTOM,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.navBarColorGreen,
  },
  buttonText: {fontSize: Sizes.font16, fontWeight: 'bold', color: Colors.white},
  loading: {...StyleSheet.absoluteFill, width: '100%', height: '100%', backgroundColor: Colors.alphaWhite06},
});
