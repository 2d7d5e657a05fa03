import {ScrollView, StyleSheet, Text, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {SettingRowItem} from '@/app/components/rows/SettingRowItem';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {getFeedbackGroupId} from '@/app/services/config';
import {purgeCacheData} from '@/app/services/currentStore';
import {LocalStorage} from '@/app/services/LocalStorage';
import type {InjectedViewProps} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import type {ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {uploadStateFile} from './uploadStateFile';
import {signOutActions, useLogOut} from './useLogOut';

export const injectedProps = {
  /** The column for help and feedback, if there is one. */
  feedbackGroupId: getFeedbackGroupId,
};
export const injectedActions = {...signOutActions, uploadStateFile};

interface SettingProps
  extends ActiveUserProvidedProps,
    InjectedViewProps<typeof injectedProps, typeof injectedActions> {}

export function SettingView(props: SettingProps) {
  const {feedbackGroupId} = props;
  const {isLeaving, leave} = useLogOut(props);

  const clearCache = () => {
    purgeCacheData();
    LocalStorage.clearAllData();
    leave({silent: true});
  };
  const askToClearCache = () =>
    showDialog({headerText: '清除缓存', bodyText: '确认所有本地草稿已同步到云端？', onConfirm: clearCache});
  const askToLeave = () =>
    showDialog({headerText: '退出登录', bodyText: '确定要退出登录吗？', onConfirm: () => leave()});

  async function sendErrorReport() {
    const {ok} = await outcome(() => props.uploadStateFile());
    showToast(ok ? {text: '反馈成功!', type: 'success'} : {text: '反馈失败，请稍后重试!'});
  }

  const openFeedback = () =>
    feedbackGroupId && open('GROUP_DETAIL_VIEW', {groupId: feedbackGroupId, groupType: 'interest'});

  const groups = [
    [
      {title: '个人资料', action: () => open('EDIT_PROFILE_VIEW')},
      {title: '账户与安全', action: () => open('ACCOUNT_SECURITY')},
    ],
    [
      {title: '清理缓存', action: askToClearCache},
      {title: '错误反馈', action: sendErrorReport},
    ],
    [
      {title: '帮助与反馈', action: openFeedback},
      {title: '关于我们', action: () => open('ABOUT_US')},
    ],
  ];
  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={styles.groups}>
        {groups.map(rows => (
          <View key={rows[0].title}>
            {rows.map((row, index) => (
              <SettingRowItem key={row.title} {...row} showDivider={index < rows.length - 1} />
            ))}
          </View>
        ))}
        <TouchButton changeUnderlayColor onPress={askToLeave} buttonStyle={styles.leave} style={styles.inLeave}>
          <Text style={styles.leaveText}>退出当前帐号</Text>
        </TouchButton>
      </ScrollView>
      <NavBar title="设置" showLeftImage />
      {isLeaving && <LoadingOverlay />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  groups: {paddingTop: NAV_BAR_HEIGHT + 12, paddingBottom: 30, gap: 12},
  leave: {marginTop: 12, backgroundColor: Colors.white},
  inLeave: {minHeight: 50, alignItems: 'center', justifyContent: 'center'},
  leaveText: {fontSize: Sizes.font16, color: Colors.Kermes},
});
