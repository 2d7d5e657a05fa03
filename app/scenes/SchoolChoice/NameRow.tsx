import {StyleSheet, Text, View} from 'react-native';
import {Divider, RightDivider} from '@/app/components/Divider';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';

interface NameRowProps {
  name: string;
  isLast?: boolean;
  onPress: () => void;
}

export const NameRow = ({name, isLast, onPress}: NameRowProps) => (
  <View style={styles.block}>
    <TouchButton changeUnderlayColor underlayColor={Colors.bgColorF5} onPress={onPress} style={styles.row}>
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
    </TouchButton>
    {isLast ? <Divider /> : <RightDivider />}
  </View>
);

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  row: {minHeight: 44, justifyContent: 'center', paddingHorizontal: 15},
  name: {fontSize: Sizes.font15, color: Colors.mainTextColor},
});
