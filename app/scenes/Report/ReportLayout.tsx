import type {ReactNode} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';

interface ReportLayoutProps {
  title?: string;
  /** Replaces the default action, which closes the page. */
  onBack?: () => void;
  children: ReactNode;
}

export const ReportLayout = ({title, onBack, children}: ReportLayoutProps) => (
  <View style={styles.page}>
    {children}
    <NavBar title={title || '举报文章'} showLeftImage leftClickEvent={onBack} />
  </View>
);

export const Label = ({text}: {text: string}) => <Text style={styles.label}>{text}</Text>;

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  label: {marginHorizontal: 15, marginTop: 18, marginBottom: 8, fontSize: Sizes.font13, color: Colors.text75},
});
