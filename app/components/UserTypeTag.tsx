import {type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {UserTypes} from '@/app/constants/userTypes';
import {lookUp} from '@/packages/common/lookUp';

interface UserTypeTagProps {
  userType?: string;
  containerStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
}

/** Says what somebody is; draws nothing for a type without a name. */
export function UserTypeTag({userType, containerStyle, textStyle}: UserTypeTagProps) {
  const type = lookUp(UserTypes, userType);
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
