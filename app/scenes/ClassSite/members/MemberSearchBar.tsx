import {Image, StyleSheet, Text} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {SmallSearch} from '@/app/img';
import {open} from '@/app/router';

export const MemberSearchBar = ({groupId}: {groupId?: string}) => (
  <TouchButton
    changeOpacity
    accessibilityRole="search"
    onPress={groupId ? () => open('SEARCH_MEMBERS', {groupId}) : undefined}
    buttonStyle={styles.bar}
    style={styles.field}
  >
    <Image source={SmallSearch} />
    <Text style={styles.hint}>搜索班内成员</Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  bar: {height: 44, justifyContent: 'center', paddingHorizontal: 7.5},
  field: {
    height: 28,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderRadius: 4,
    backgroundColor: Colors.white,
  },
  hint: {fontSize: Sizes.font14, color: Colors.text96},
});
