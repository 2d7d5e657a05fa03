import {type ComponentType, useEffect} from 'react';
import {StyleSheet, View} from 'react-native';
import {PageContent} from '@/app/components/lists/PageContent';
import type {PageConfig} from '@/app/components/lists/pageConfig';
import {NavBar, type NavBarProps} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    GENERAL_LIST_VIEW: GeneralListProps;
  }
}

interface GeneralListProps {
  /** Also names the list: another title gets a list of its own. */
  title: string;
  /** Of the data packages: loads the rows and selects them. */
  Container: ComponentType<any>;
  /** What the container gets. */
  listConfig: {pageConfig?: PageConfig; navConfig?: NavBarProps; [name: string]: any};
  /** Called once, to show a guide. */
  guidance?: () => void;
}

/** One page for all plain lists of the application. */
export default function GeneralListScene({title, Container, listConfig, guidance}: GeneralListProps) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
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
