import {StyleSheet, Text, View} from 'react-native';
import {UserTypeTag} from '@/app/components/UserTypeTag';
import {Colors, Sizes} from '@/app/constants/Theme';

interface TaggedNameProps {
  nickname?: string;
  type?: string;
  maxWidth?: number;
}

export const TaggedName = ({nickname, type, maxWidth}: TaggedNameProps) => (
  <View style={styles.line}>
    <Text numberOfLines={1} style={[styles.name, {maxWidth}]}>
      {nickname}
    </Text>
    <UserTypeTag userType={type} />
  </View>
);

const styles = StyleSheet.create({
  line: {flexDirection: 'row', alignItems: 'center', gap: 6},
  name: {
    flexShrink: 1,
    fontSize: Sizes.font15,
    lineHeight: 21,
    fontWeight: 'bold',
    color: Colors.mainTextColor,
  },
});
