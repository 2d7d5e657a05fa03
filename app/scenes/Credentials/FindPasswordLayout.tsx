import {type ReactNode, useLayoutEffect} from 'react';
import {type ImageSourcePropType, StyleSheet, View} from 'react-native';
import {FormScrollView} from '@/app/components/form/AboveKeyboard';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import {setStatusBar} from '@/app/router';
import {AccountHeader} from '../Account/AccountHeader';

interface FindPasswordLayoutProps {
  title: string;
  picture?: ImageSourcePropType;
  hasBack?: boolean;
  isBusy?: boolean;
  children: ReactNode;
}

/** The layout of the steps for resetting a password. */
export function FindPasswordLayout({title, picture, hasBack, isBusy, children}: FindPasswordLayoutProps) {
  useLayoutEffect(() => setStatusBar({isHide: true}), []);
  return (
    <View style={styles.page}>
      <FormScrollView bounces={false}>
        <AccountHeader title={title} background={picture} height={NAV_BAR_HEIGHT + PAGE_HEIGHT / 8} />
        <View style={styles.content}>{children}</View>
      </FormScrollView>
      {hasBack && <NavBar showLeftImage isHideShadow disabledAutoChangeStatusBar containerStyle={styles.bar} />}
      {isBusy && <LoadingOverlay />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  bar: {backgroundColor: Colors.trans},
  content: {paddingHorizontal: 30, paddingVertical: 34, gap: 16},
});
