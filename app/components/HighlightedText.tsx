import {StyleSheet, Text, type TextProps} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {constructData} from '@/app/services/CommonUtils';

interface HighlightedTextProps extends TextProps {
  searchKey?: string;
  text?: string;
  /** Stands before the text and is never marked. */
  label?: string;
  /** Of what doesn't match. */
  plainColor?: string;
}

/** A text in which each place that matches the search is marked. */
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
