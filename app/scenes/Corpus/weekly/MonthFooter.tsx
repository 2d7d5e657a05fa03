import {StyleSheet, Text, View} from 'react-native';
import {TouchButton, type TouchButtonHandle} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';

interface MonthFooterProps {
  hasMore: boolean;
  /** The previous month couldn't be loaded. */
  hasFailed: boolean;
  /** Loads the previous month. Resolves after a failure, too. */
  fetchData: () => Promise<void> | undefined;
}

export function MonthFooter({hasMore, hasFailed, fetchData}: MonthFooterProps) {
  if (!hasMore) {
    return (
      <View style={styles.footer}>
        <Text style={styles.end}>没有更多了</Text>
      </View>
    );
  }
  const load = async (button: TouchButtonHandle) => {
    button.handleLoading(true);
    await fetchData();
    button.handleLoading(false);
  };
  return (
    <TouchButton changeOpacity onPress={load} style={styles.footer}>
      <Text style={styles.more}>{hasFailed ? '点击重新加载' : '点击加载更多'}</Text>
    </TouchButton>
  );
}

const styles = StyleSheet.create({
  footer: {minHeight: 60, alignItems: 'center', justifyContent: 'center'},
  more: {fontSize: Sizes.font14, color: Colors.mainColor},
  end: {fontSize: Sizes.font12, color: Colors.text75},
});
