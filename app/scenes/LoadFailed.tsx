import {useEffect, useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {NavBar} from '@/app/components/NavBar';
import {PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {useScene} from '@/app/router';
import {isOverlay, isTab} from '@/app/router/sceneKeys';

/** Has no back button on home tabs, which have no previous page. */
function BackBar() {
  const {key} = useScene();
  return <NavBar showLeftImage={Boolean(key) && !isTab(key)} />;
}

/** Replaces a page, or with `isBar` the tab bar, that couldn't be loaded or rendered. */
export const LoadFailed = ({reload, isBar}: {reload: () => void; isBar?: boolean}) =>
  isBar ? (
    <TouchButton onPress={reload} style={styles.bar}>
      <Text style={[styles.text, {color: Colors.mainColor}]}>点击重新加载</Text>
    </TouchButton>
  ) : (
    <View style={styles.page}>
      <BackBar />
      <LoadFailedView reload={reload} />
    </View>
  );

const SPINNER_DELAY = 400;

/**
 * Shows a spinner only after `SPINNER_DELAY`, because code usually loads faster. Overlays show none, because it would
 * hide the page below.
 */
export function Loading() {
  const {key} = useScene();
  const [isLate, setIsLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsLate(true), SPINNER_DELAY);
    return () => clearTimeout(timer);
  }, []);
  if (!isLate || key === 'LAUNCH_VIEW' || isOverlay(key)) return null;
  return (
    <View style={styles.page}>
      <BackBar />
      <LoadingView />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.white},
  bar: {alignItems: 'center', paddingTop: 16, paddingBottom: 16 + PAGE_PADDING_BOTTOM, backgroundColor: Colors.white},
  text: {fontSize: Sizes.font14, color: Colors.text96},
});
