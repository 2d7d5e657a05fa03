import {useEffect, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {NavBar, type NavBarProps} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {BridgedWebView} from '@/app/components/web/BridgedWebView';
import {Colors} from '@/app/constants/Theme';
import {isWebUrl} from '@/app/platform/webUrl';
import {setStatusBar} from '@/app/router';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    WEB_LINKING: WebLinkingProps;
  }
}

interface WebLinkingProps {
  url: string;
  noCache?: boolean;
  navBarConfig?: NavBarProps;
  showDarkStatusBar?: boolean;
}

const LONGEST_TITLE = 9;

/** One of the platform's own web pages. The navigation bar shows its title. */
export default function WebLinkingScene({url, noCache, navBarConfig = {}, showDarkStatusBar}: WebLinkingProps) {
  const [title, setTitle] = useState<string>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => {
    if (showDarkStatusBar) setStatusBar({isDark: true});
  }, []);
  return (
    <View style={styles.page}>
      <View style={styles.spacer} />
      <BridgedWebView
        url={url}
        noCache={noCache}
        // a page without a title reports its URL instead
        onTitleChange={(text = '') => isWebUrl(text) || setTitle([...text].slice(0, LONGEST_TITLE).join(''))}
      />
      <NavBar showLeftImage title={title} {...navBarConfig} titleStyle={[navBarConfig.titleStyle, styles.title]} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  spacer: {height: NAV_BAR_HEIGHT},
  title: {minWidth: 150, textAlign: 'center'},
});
