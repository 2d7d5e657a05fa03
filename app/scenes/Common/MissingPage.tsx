import {StyleSheet, View} from 'react-native';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';

/** Why there is nothing to show. */
export type Missing = 'gone' | 'failed';

interface MissingPageProps {
  reason: Missing;
  /** What is said of something that is gone. */
  desc: string;
  title?: string;
  reload: () => void;
  onBack: () => void;
}

/** Stands in for a page whose subject can't be had. */
export const MissingPage = ({reason, desc, title, reload, onBack}: MissingPageProps) => (
  <View style={styles.page}>
    {reason === 'gone' ? <EmptyView desc={desc} /> : <LoadFailedView reload={reload} />}
    <NavBar title={title} showLeftImage leftClickEvent={onBack} />
  </View>
);

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
});
