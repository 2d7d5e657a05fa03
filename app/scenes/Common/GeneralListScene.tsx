import {useEffect} from 'react';
import {StyleSheet, View} from 'react-native';
import type {GeneralListProps} from '@/app/components/lists/generalList';
import {PageContent} from '@/app/components/lists/PageContent';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';

/** The page for all lists that `openList` opens. */
export default function GeneralListScene({title, Container, listConfig, guidance}: GeneralListProps<any>) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the page opens
  useEffect(() => {
    guidance?.();
  }, []);
  return (
    <View style={styles.page}>
      <View style={styles.spacer} />
      <Container key={title} component={PageContent} {...listConfig} />
      <NavBar title={title} showLeftImage {...listConfig.navConfig} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, width: PAGE_WIDTH, backgroundColor: Colors.bgColor},
  spacer: {height: NAV_BAR_HEIGHT},
});
