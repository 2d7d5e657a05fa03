import {StyleSheet} from 'react-native';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {NoDataView} from '@/app/components/lists/NoDataView';
import {DefaultNoContent} from '@/app/img';

interface NoIssuesProps {
  state: 'loading' | 'ready' | 'failed';
  reload: () => void;
}

/** Shown without any issues: a spinner, a button to reload or a message. */
export function DailyPlaceholder({state, reload}: NoIssuesProps) {
  if (state === 'loading') return <LoadingView />;
  if (state === 'failed') return <LoadFailedView reload={reload} />;
  return <NoDataView emptyIcon={DefaultNoContent} containerStyle={styles.empty} />;
}

const styles = StyleSheet.create({empty: {flexGrow: 1, paddingTop: 90}});
