import {Fragment} from 'react';
import {ScrollView, StyleSheet, View} from 'react-native';
import {Divider, RightDivider} from '@/app/components/Divider';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {IconColumnItem} from '@/app/components/rows/IconColumnItem';
import {SettingRowItem} from '@/app/components/rows/SettingRowItem';
import {ShareService} from '@/app/components/share/ShareService';
import {Colors} from '@/app/constants/Theme';
import {WEB_WEXA_URL} from '@/app/environment';
import {
  CountEmailNor,
  CountEmailSel,
  CountMobileNor,
  CountMobileSel,
  CountQqNor,
  CountQqSel,
  CountWechatNor,
  CountWechatSel,
} from '@/app/img';
import {open, type SceneProps} from '@/app/router';
import type {getConfig} from '@/app/services/config';
import type {ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {useBindings} from './useBindings';
import {showMessage, useThirdBinding} from './useThirdBinding';

ShareService.registerApp();

type Props = ActiveUserProvidedProps & SceneProps['ACCOUNT_SECURITY'] & {configs: ReturnType<typeof getConfig>};

/** The user's ways to sign in, and the link for changing his password. */
export function AccountSecurityView(props: Props) {
  const {pageFrom, configs, activeUserInfo, logOut, checkUserBindedWithThird} = props;
  const {state, reload, ...bound} = useBindings(props);
  const installedApps = configs.thirdAppInstalled;
  const third = useThirdBinding({...bound, checkUserBindedWithThird, installedApps});
  const {mobilePhoneNumber: phone, email, isBindWeixin, isBindQQ} = bound.bindings;

  const changePassword = () => {
    if (activeUserInfo.phone || activeUserInfo.email) open('FINDPASSWORD_VIEW', {types: 'reset', logOut});
    else showToast({text: '请绑定手机号/邮箱后进行操作'});
  };

  const rows = [
    {
      text: '绑定手机',
      data: phone || '未绑定',
      iconUri: phone ? CountMobileSel : CountMobileNor,
      action: () => open('BIND_PHONE_STEP_ONE', {pageFrom}),
    },
    {
      text: '绑定邮箱',
      data: email || '未绑定',
      iconUri: email ? CountEmailSel : CountEmailNor,
      action: () => showMessage(`邮箱绑定 请移步到网页版 \n ${WEB_WEXA_URL}`),
    },
    {
      text: '微信帐号',
      data: isBindWeixin ? '已绑定' : '点击绑定',
      iconUri: isBindWeixin ? CountWechatSel : CountWechatNor,
      action: () => third.press('weixin'),
    },
    {
      text: 'QQ帐号',
      data: isBindQQ ? '已绑定' : '点击绑定',
      iconUri: isBindQQ ? CountQqSel : CountQqNor,
      action: () => third.press('qq'),
    },
  ];
  const isLoading = state === 'loading';
  return (
    <View style={styles.page}>
      {state === 'failed' ? (
        <LoadFailedView reload={reload} containerStyle={styles.failed} />
      ) : (
        <ScrollView contentContainerStyle={styles.content}>
          {rows.map((row, index) => (
            <Fragment key={row.text}>
              {index > 0 && <RightDivider />}
              <IconColumnItem {...row} data={isLoading ? '' : row.data} bigIcon />
            </Fragment>
          ))}
          <View style={styles.gap} />
          <SettingRowItem title="密码修改" action={changePassword} />
          <Divider />
        </ScrollView>
      )}
      <NavBar title="账号与安全" showLeftImage />
      {(isLoading || third.isBusy) && <LoadingOverlay />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  content: {paddingTop: NAV_BAR_HEIGHT, paddingBottom: 30},
  failed: {flex: 1, paddingTop: NAV_BAR_HEIGHT + 50},
  gap: {height: 20},
});
