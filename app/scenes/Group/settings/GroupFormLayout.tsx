import type {ReactNode} from 'react';
import {StyleSheet, View} from 'react-native';
import {FormScrollView} from '@/app/components/form/AboveKeyboard';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';

interface GroupFormLayoutProps {
  title?: string;
  form: {submitting: boolean; submit: () => void};
  children: ReactNode;
}

export const GroupFormLayout = ({title, form, children}: GroupFormLayoutProps) => (
  <View style={styles.page}>
    <FormScrollView contentContainerStyle={styles.content}>{children}</FormScrollView>
    <NavBar title={title} showLeftImage showRightText rightText="提交" rightClickEvent={() => form.submit()} />
    {form.submitting && <LoadingOverlay />}
  </View>
);

/** For fields as wide as the page, which need no frame. */
export const plainFieldStyle = {borderWidth: 0, backgroundColor: Colors.white};

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  content: {paddingTop: NAV_BAR_HEIGHT + 12, gap: 1},
});
