import {StyleSheet, Text, type TextProps} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {constructData} from '@/app/services/CommonUtils';

interface HighlightedTextProps extends TextProps {
  searchKey?: string;
  text?: string;
  /** Shown before the text, never highlighted. */
  label?: string;
  /** The colour of the text that doesn't match. */
  plainColor?: string;
}

export const HighlightedText = ({searchKey, text, label, plainColor, ...rest}: HighlightedTextProps) => (
  <Text {...rest}>
    {label}
    {constructData(searchKey, text).map(({text: part, isBlue}, index) => (
      <Text key={index} style={isBlue ? styles.found : [styles.plain, plainColor && {color: plainColor}]}>
        {part}
      </Text>
    ))}
  </Text>
);

const styles = StyleSheet.create({found: {color: Colors.mainColor}, plain: {color: Colors.mainTextColor}});
