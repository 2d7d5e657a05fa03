import {useEffect, useRef, useState} from 'react';
import {Image, StyleSheet, Text} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DiscoverySelectNor, DiscoverySelectSel} from '@/app/img';

/** Shows every press at once, but reports only the last of several quick ones. */
export function NewestOnlyToggle({refreshState}: {refreshState: (isNewest: boolean) => void}) {
  const [isNewest, setNewest] = useState(false);
  const isOn = useRef(false);
  const report = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(report.current), []);

  const press = () => {
    isOn.current = !isOn.current;
    setNewest(isOn.current);
    clearTimeout(report.current);
    report.current = setTimeout(() => refreshState(isOn.current), 0);
  };
  return (
    <TouchButton changeOpacity accessibilityRole="switch" aria-checked={isNewest} onPress={press} style={styles.toggle}>
      <Image source={isNewest ? DiscoverySelectSel : DiscoverySelectNor} />
      <Text style={styles.text}>只看最新发布</Text>
    </TouchButton>
  );
}

const styles = StyleSheet.create({
  toggle: {height: 40, flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 15},
  text: {fontSize: Sizes.font13, color: Colors.text75},
});
