import {StyleSheet, View} from 'react-native';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';

/** Why the content is missing: it was deleted, or couldn't be loaded. */
export type MissingReason = 'gone' | 'failed';

interface MissingPageProps {
  reason: MissingReason;
  /** The message for deleted content. */
  desc: string;
  title?: string;
  reload: () => void;
  onBack: () => void;
}

/** Replaces a page whose content is missing. */
export const MissingPage = ({reason, desc, title, reload, onBack}: MissingPageProps) => (
  <View style={styles.page}>
    {reason === 'gone' ? <EmptyView desc={desc} /> : <LoadFailedView reload={reload} />}
    <NavBar title={title} showLeftImage leftClickEvent={onBack} />
  </View>
);

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
});
