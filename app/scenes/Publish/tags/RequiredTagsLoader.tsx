import {StyleSheet, View} from 'react-native';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';

interface RequiredTagsLoaderProps {
  fetchConfig: () => Promise<boolean>;
  onAnswer: () => void;
}

/** Loads the app's configuration, which contains the required tags, if that failed at the app's start. */
export function RequiredTagsLoader({fetchConfig, onAnswer}: RequiredTagsLoaderProps) {
  const load = async () => (await fetchConfig()) || Promise.reject();
  const {state, reload} = useFirstLoad(load, {}, onAnswer);
  return (
    <View style={styles.page}>
      {state === 'failed' ? <LoadFailedView reload={reload} /> : <LoadingView />}
      <NavBar title="标签管理" showLeftImage />
    </View>
  );
}

const styles = StyleSheet.create({page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white}});
