import {type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {UserTypes} from '@/app/constants/userTypes';
import {getOwnValue} from '@/packages/common/getOwnValue';

interface UserTypeTagProps {
  userType?: string;
  containerStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
}

/** Shows whether a user is a student, a teacher and so on. Renders nothing for a type without a name. */
export function UserTypeTag({userType, containerStyle, textStyle}: UserTypeTagProps) {
  const type = getOwnValue(UserTypes, userType);
  if (!type) return null;
  return (
    <View style={[styles.tag, {backgroundColor: type.bgColor || Colors.trans}, containerStyle]}>
      <Text style={[styles.name, textStyle]}>{type.typeName}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tag: {
    minHeight: 15,
    minWidth: 30,
    borderRadius: 7.5,
    paddingHorizontal: 5,
    alignItems: 'center',
    justifyContent: 'center',
  },
  name: {fontSize: Sizes.font10, lineHeight: 13, color: Colors.white},
});
