import type {ComponentProps} from 'react';
import {StyleSheet, View} from 'react-native';
import {SettingRowItem} from '@/app/components/rows/SettingRowItem';
import {Colors} from '@/app/constants/Theme';
import type {GroupSettingProps} from './groupSettingProps';
import type {GroupSettingActions} from './useGroupSettingActions';

/** Props of `ClassSettings` and `ColumnSettings`. */
export interface SettingsProps extends GroupSettingProps {
  changes: GroupSettingActions;
  changeCover: () => void;
}

interface SettingRow extends ComponentProps<typeof SettingRowItem> {
  title: string;
  /** The row is visible, but greyed out and without action. */
  isVeiled?: boolean;
}

export function SettingBlock({rows}: {rows: (SettingRow | false)[]}) {
  const shown = rows.filter(row => row !== false);
  if (!shown.length) return null;
  return (
    <View>
      {shown.map(({isVeiled, action, ...row}, index) => (
        <View key={row.title}>
          <SettingRowItem {...row} action={isVeiled ? undefined : action} showDivider={index < shown.length - 1} />
          {isVeiled && <View pointerEvents="none" style={styles.veil} />}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  veil: {...StyleSheet.absoluteFill, backgroundColor: Colors.alphaWhite08},
});
