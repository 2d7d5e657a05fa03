import {Image, StyleSheet, Text, View} from 'react-native';
import {fieldStyles} from '@/app/components/form/fieldStyles';
import {Colors, Sizes} from '@/app/constants/Theme';
import {PlateArrowDown} from '@/app/img';

interface InviteCodeTypeSelectorProps {
  selected: {type: string; name: string};
}

/** Shows which kind of code to enter. So far there is only one. */
export const InviteCodeTypeSelector = ({selected}: InviteCodeTypeSelectorProps) => (
  <View style={[fieldStyles.row, styles.box]}>
    <Text style={styles.name}>{selected.name}</Text>
    <Image source={PlateArrowDown} />
  </View>
);

const styles = StyleSheet.create({
  box: {alignItems: 'center', justifyContent: 'space-between', paddingHorizontal: 12},
  name: {fontSize: Sizes.font14, color: Colors.mainTextColor},
});
