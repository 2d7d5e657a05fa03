import {Linking} from 'react-native';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {APPVERSION} from '@/app/environment';
import {currentScene} from '@/app/router';
import {isHaveNewVersion} from '@/app/services/config';

const headerText = '版本更新提示';
const MUST_UPDATE = '有新版本发布了哟\n必须下载最新版本才能继续使用';

/** Offers the newer version, where there is one; a silent check says nothing else. */
export async function updateVersion(silent?: boolean) {
  const scene = currentScene()?.id;
  const answer = await isHaveNewVersion({version: APPVERSION});
  if (!answer) return;
  const {forceUpdate, canUpdate, updateDesc, url} = answer;
  const download = async () => {
    try {
      await Linking.openURL(url);
    } catch {
      // no address, or nothing that opens it
    }
  };
  if (forceUpdate) {
    showDialog({
      outlivesPage: true,
      headerText,
      bodyText: updateDesc || MUST_UPDATE,
      footCustomizeText: '确定',
      onConfirm: download,
      disabledClose: true,
      backdropPressToClose: false,
      swipeToClose: false,
    });
  } else if (canUpdate) {
    showDialog({outlivesPage: true, headerText, bodyText: '有新的版本更新，是否下载？', onConfirm: download});
  } else if (!silent && currentScene()?.id === scene)
    showDialog({headerText, bodyText: '当前已是最新版本', onConfirm: () => undefined});
}
