import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {servedPage} from '@/app/platform/servedPage';
import {currentScene, getRoutes} from '@/app/router';
import {scenes} from '@/app/routes';
import {getSaving} from '@/app/services/currentStore';
import {isLoaded} from '@/packages/common/useLoaded';
import {withPatience} from '@/packages/common/withPatience';

/** Pages over the home tabs may hold a comment, a chat or a form. One whose code never came is empty. */
const isAnyPageOpen = () =>
  getRoutes().some(({routeName}) => isLoaded(scenes.scenes.find(({key}) => key === routeName)?.load));

async function loadAnew() {
  if (await withPatience(getSaving().flush())) servedPage.loadAnew();
  else showToast({text: '保存失败'});
}

let isLooking = false;

/** After a deployment the code that a page hasn't loaded yet is gone from the server: only another page has it. */
export async function lookForNewerBuild() {
  if (isLooking) return;
  isLooking = true;
  const scene = currentScene()?.id;
  const isAnother = await servedPage.isAnother();
  isLooking = false;
  if (!isAnother || currentScene()?.id !== scene) return;
  if (!isAnyPageOpen()) return loadAnew();
  showDialog({
    headerText: '版本更新提示',
    bodyText: '有新的版本更新，是否下载？',
    confirmText: '点击重新加载',
    onConfirm: loadAnew,
  });
}
