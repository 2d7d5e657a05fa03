import {useRef} from 'react';
import {ScrollView, StyleSheet, Text, View} from 'react-native';
import type {ActionSheetHandle} from '@/app/components/menus/actionSheet';
import {NavBar} from '@/app/components/NavBar';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {ImageSheet} from '@/app/components/pictures/ImageSheet';
import {TouchButton} from '@/app/components/TouchButton';
import {useServiceDesk} from '@/app/components/useServiceDesk';
import {CLASS_SITE} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ClassSettings} from './ClassSettings';
import {ColumnSettings} from './ColumnSettings';
import type {GroupSettingProps} from './groupSettingProps';
import {useGroupSettingActions} from './useGroupSettingActions';

export const settingsTitle = (subType?: string) => (subType === CLASS_SITE ? '班级设置' : '专栏管理');

export function GroupSettingView(props: GroupSettingProps) {
  const {site, isGroupOwner} = props;
  const isClass = site.subType === CLASS_SITE;
  const noun = isClass ? '班级' : '专栏';
  const imageSheet = useRef<ActionSheetHandle>(null);
  const desk = useServiceDesk('interest');
  const changes = useGroupSettingActions(props, noun);

  const askToLeave = () =>
    showDialog({
      headerText: isGroupOwner ? `删除${noun}` : '提示',
      bodyText: `确定要${isGroupOwner ? '删除' : '退出'}${noun}吗？`,
      onConfirm: isGroupOwner ? changes.remove : changes.leave,
    });
  const given = {...props, changes, changeCover: () => imageSheet.current?.actionSheet.show()};
  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={styles.blocks}>
        {isClass ? <ClassSettings {...given} /> : <ColumnSettings {...given} contactSupport={desk.ask} />}
        <TouchButton changeUnderlayColor onPress={askToLeave} buttonStyle={styles.leave} style={styles.inLeave}>
          <Text style={styles.leaveText}>{`${isGroupOwner ? '删除' : '退出'}该${noun}`}</Text>
        </TouchButton>
      </ScrollView>
      <ImageSheet ref={imageSheet} callback={changes.saveCover} />
      <NavBar title={settingsTitle(site.subType)} showLeftImage />
      {(changes.isSaving || desk.isPreparing) && <LoadingOverlay />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  blocks: {paddingTop: NAV_BAR_HEIGHT, paddingBottom: 30 + PAGE_PADDING_BOTTOM, gap: 10},
  leave: {backgroundColor: Colors.white},
  inLeave: {minHeight: 50, alignItems: 'center', justifyContent: 'center'},
  leaveText: {fontSize: Sizes.font16, color: Colors.Kermes},
});
