import {StyleSheet, Text} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';

/** Shown after the title of an article whose text was deleted. */
export const DeletedMark = ({active}: {active?: number}) =>
  active === 1 ? null : <Text style={styles.deleted}>已删除</Text>;

const styles = StyleSheet.create({
  deleted: {
    flexShrink: 0,
    marginLeft: 6,
    paddingHorizontal: 4,
    borderRadius: 2,
    fontSize: Sizes.font10,
    lineHeight: 15,
    color: Colors.text75,
    backgroundColor: Colors.bgF2,
  },
});
