import type {ReactNode} from 'react';
import {StyleSheet, View} from 'react-native';
import {SectionTitleBar} from '@/app/components/SectionTitleBar';
import type {AnalyticsPayload} from '@/app/components/TouchButton';
import {Colors} from '@/app/constants/Theme';

interface CampusSectionProps {
  rankData: {title: string; analPayload: AnalyticsPayload};
  /** Number of rows. Without rows the section is hidden. */
  count: number;
  moreText?: string;
  moreEvent?: () => void;
  children: ReactNode;
}

export const CampusSection = ({rankData, count, moreText, moreEvent, children}: CampusSectionProps) =>
  count > 0 && (
    <View style={styles.section}>
      <SectionTitleBar {...rankData} showMore={Boolean(moreEvent)} moreText={moreText} moreEvent={moreEvent} />
      {children}
      <View style={styles.gap} />
    </View>
  );

const styles = StyleSheet.create({
  section: {backgroundColor: Colors.white},
  gap: {height: 12, backgroundColor: Colors.bgColor},
});
