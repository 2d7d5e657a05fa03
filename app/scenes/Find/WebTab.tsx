import {StyleSheet, View} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {BridgedWebView} from '@/app/components/web/BridgedWebView';

/** One of our web pages as a tab. */
export const WebTab = ({url}: {url: string}) => (
  <View style={styles.page}>
    <BridgedWebView url={url} />
  </View>
);

const styles = StyleSheet.create({page: {flex: 1, width: PAGE_WIDTH}});
