import {showToast} from '@/app/components/overlays/Toast';
import {ShareSDKManager, ShareSDKManagerAndroid} from '@/app/platform/nativeModules';
import {osName} from '@/app/platform/os';

const platformType = {WechatSession: 22};

/** Whether WeChat is there; asked each time, since it may have been installed meanwhile. */
const hasWechat = () =>
  new Promise<boolean>(answer => {
    if (osName === 'ios') ShareSDKManager.isInstallQQOrWeChat((_error, apps) => answer(apps?.isInstallWechat === '1'));
    else ShareSDKManagerAndroid.isClientValid(platformType.WechatSession, valid => answer(valid === '1'));
  });

/** What other applications on the phone do for this one. */
export const ShareService = {
  async openMiniProgram({userName = '', path = ''}: {userName?: string; path?: string} = {}) {
    if (!(await hasWechat())) return showToast({text: '你都没安装微信，干嘛调戏我'});
    (osName === 'ios' ? ShareSDKManager : ShareSDKManagerAndroid).openMiniProgram(userName, path);
  },
};
