import type {ReactNode} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {type AnalyticsPayload, TouchButton} from '@/app/components/TouchButton';
import {Colors} from '@/app/constants/Theme';

interface ResultCardProps {
  picture?: ReactNode;
  title?: string;
  lines: (string | undefined)[];
  label?: string;
  onPress?: () => void;
  customAnalPayload?: AnalyticsPayload;
  children?: ReactNode;
}

export const ResultCard = ({picture, title, lines, label, onPress, customAnalPayload, children}: ResultCardProps) => (
  <View style={styles.card}>
    <View style={styles.news}>
      {picture}
      <Text style={styles.title}>{title}</Text>
      {lines.map((line, index) => (
        <Text key={index} style={styles.line}>
          {line}
        </Text>
      ))}
    </View>
    <TouchButton
      changeOpacity
      onPress={onPress && (() => onPress())}
      customAnalPayload={customAnalPayload}
      style={styles.button}
    >
      <Text style={styles.label}>{label}</Text>
    </TouchButton>
    {children}
  </View>
);

const styles = StyleSheet.create({
  news: {flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingBottom: 20},
  card: {
    flex: 1,
    alignItems: 'center',
    paddingTop: 34,
    paddingBottom: 32,
    paddingHorizontal: 20,
    backgroundColor: Colors.white,
  },
  title: {
    fontSize: 15,
    lineHeight: 22,
    fontWeight: 'bold',
    marginTop: 25,
    marginBottom: 6,
    color: Colors.mainTextColor,
  },
  line: {fontSize: 14, lineHeight: 22, textAlign: 'center', color: Colors.text96},
  button: {
    width: 220,
    minHeight: 41,
    borderRadius: 20.5,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.mainColor,
    boxShadow: '0 3px 7px rgba(175, 215, 255, 0.55)',
  },
  label: {fontSize: 15, color: Colors.white},
});
