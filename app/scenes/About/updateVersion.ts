import {Linking} from 'react-native';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {APPVERSION} from '@/app/environment';
import {currentScene} from '@/app/router';
import {isHaveNewVersion} from '@/app/services/config';

const headerText = '版本更新提示';
const MUST_UPDATE = '有新版本发布了哟\n必须下载最新版本才能继续使用';

/** Offers a newer version. If there is none, a `silent` check shows nothing. */
export async function updateVersion(silent?: boolean) {
  const scene = currentScene()?.id;
  const answer = await isHaveNewVersion({version: APPVERSION});
  if (!answer) return;
  const {forceUpdate, canUpdate, updateDesc, url} = answer;
  const download = async () => {
    try {
      await Linking.openURL(url);
    } catch {
      // `openURL` throws if `url` is empty or no app can open it
    }
  };
  if (forceUpdate) {
    showDialog({
      staysOnPageChange: true,
      headerText,
      bodyText: updateDesc || MUST_UPDATE,
      footCustomizeText: '确定',
      onConfirm: download,
      disabledClose: true,
      backdropPressToClose: false,
      swipeToClose: false,
    });
  } else if (canUpdate) {
    showDialog({staysOnPageChange: true, headerText, bodyText: '有新的版本更新，是否下载？', onConfirm: download});
  } else if (!silent && currentScene()?.id === scene)
    showDialog({headerText, bodyText: '当前已是最新版本', onConfirm: () => undefined});
}
