import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {deployedBuild} from '@/app/platform/deployedBuild';
import {currentScene, getRoutes} from '@/app/router';
import {scenes} from '@/app/routes';
import {getPersistence} from '@/app/services/currentStore';
import {isLoaded} from '@/packages/common/useLazyModule';
import {withTimeout} from '@/packages/common/withTimeout';

/**
 * Whether a page is open above the home tabs: a reload would lose what the user has typed there. A page whose code
 * never loaded doesn't count.
 */
const isAnyPageOpen = () =>
  getRoutes().some(({routeName}) => isLoaded(scenes.scenes.find(({key}) => key === routeName)?.load));

async function reloadPage() {
  if (await withTimeout(getPersistence().flush())) deployedBuild.reload();
  else showToast({text: '保存失败'});
}

let isLooking = false;

/**
 * Called when code couldn't be loaded. After a deployment, code that the page hasn't loaded yet is gone from the
 * server, so only a reload helps.
 */
export async function reloadIfNewerBuild() {
  if (isLooking) return;
  isLooking = true;
  const scene = currentScene()?.id;
  const isAnother = await deployedBuild.isNewer();
  isLooking = false;
  if (!isAnother || currentScene()?.id !== scene) return;
  if (!isAnyPageOpen()) return reloadPage();
  showDialog({
    headerText: '版本更新提示',
    bodyText: '有新的版本更新，是否下载？',
    confirmText: '点击重新加载',
    onConfirm: reloadPage,
  });
}
