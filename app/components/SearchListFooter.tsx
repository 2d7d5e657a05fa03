import {ActivityIndicator, StyleSheet, View} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {EndFooter} from './lists/ListFooter';

interface SearchListFooterProps {
  isLoadAll?: boolean;
}

export const SearchListFooter = ({isLoadAll}: SearchListFooterProps) =>
  isLoadAll ? (
    <EndFooter style={styles.end} />
  ) : (
    <View style={styles.next}>
      <ActivityIndicator size="small" color={Colors.greyA8} />
    </View>
  );

const styles = StyleSheet.create({
  end: {minHeight: 40},
  next: {height: 80, alignItems: 'center', justifyContent: 'center'},
});
