import {type StyleProp, StyleSheet, Text, type TextStyle} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {useReload} from '@/packages/common/useReload';
import {TouchButton} from '../TouchButton';

/** Shown instead of a small element that couldn't be loaded. */
export function ReloadLink({reload, style}: {reload: () => void; style?: StyleProp<TextStyle>}) {
  const reloadAll = useReload(reload);
  return (
    <TouchButton changeOpacity onPress={reloadAll} style={styles.link}>
      <Text style={[styles.text, style]}>点击重新加载</Text>
    </TouchButton>
  );
}

const styles = StyleSheet.create({
  link: {minHeight: 44, paddingHorizontal: 20, alignItems: 'center', justifyContent: 'center'},
  text: {fontSize: Sizes.font14, color: Colors.mainColor},
});
