import type {ReactNode} from 'react';
import {StyleSheet, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';

export const ActivityListLayout = ({title, children}: {title: string; children: ReactNode}) => (
  <View style={styles.page}>
    {children}
    <NavBar title={title} showLeftImage />
  </View>
);

const styles = StyleSheet.create({page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white}});
