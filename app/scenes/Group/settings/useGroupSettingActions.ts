import {useRef, useState} from 'react';
import {failureText} from '@/app/cells/runWithToast';
import {showToast} from '@/app/components/overlays/Toast';
import type {PickedImage} from '@/app/platform/imagePicker';
import {osName} from '@/app/platform/os';
import {currentScene, getRoutes, pop, popIfShowing, useScene} from '@/app/router';
import {captureState} from '@/app/services/currentStore';
import {uploadFile} from '@/app/services/upload';
import type {GroupSettings} from '@/packages/common/contract/groupPeople';
import type {SchoolRow} from '@/packages/common/contract/schools';
import {type Outcome, outcome} from '@/packages/common/outcome';
import {isSameUser} from '@/packages/common/slices';
import type {GroupSettingProps} from './groupSettingProps';

const TAKEN = 202;

/** Changes that the settings page makes without opening a form. While one is being saved, further ones are ignored. */
export function useGroupSettingActions({groupId, activeUserId, ...props}: GroupSettingProps, noun: string) {
  const {id: sceneId} = useScene();
  const isBusy = useRef(false);
  const [isSaving, setSaving] = useState(false);

  /** Runs `work` and shows its result as a toast. Without `failure`, a refusal shows no toast. */
  async function run(work: () => Promise<Outcome | undefined>, success: string, failure?: (error: any) => string) {
    if (isBusy.current) return false;
    isBusy.current = true;
    setSaving(true);
    const atStart = captureState();
    const result = await work();
    isBusy.current = false;
    setSaving(false);
    if (result && isSameUser(atStart)) {
      if (result.ok) showToast({text: success, type: 'success'});
      else showToast({text: failureText(result.error, failure?.(result.error))});
    }
    return result?.ok ?? false;
  }
  const update = (groupInfo: GroupSettings) => outcome(props.updateGroup, {platform: osName, groupId, groupInfo});

  return {
    isSaving,
    save: (groupInfo: GroupSettings) => run(() => update(groupInfo), '保存成功'),

    saveCover: ({mime, path}: PickedImage) =>
      run(async () => {
        const uploaded = await outcome(uploadFile, {mime, fileUri: path});
        if (!uploaded.ok) return uploaded;
        return mime.includes('image/') ? update({coverImage: uploaded.value.savedPos}) : undefined;
      }, '保存成功'),

    saveSchool: ({name, code}: SchoolRow) =>
      run(
        () => update({campus: name || '', schoolCode: String(code)}),
        '修改学校成功',
        error => (error?.code === TAKEN ? '该学校的班级已经存在' : '修改信息失败'),
      ),

    async remove() {
      const below = getRoutes().at(-2);
      const isOverItsPage = below?.routeName === 'GROUP_DETAIL_VIEW';
      if (!(await run(() => outcome(props.deleteGroup, {platform: osName, groupId}), '已删除成功'))) return;
      // also close the deleted group's page: it is below the settings, or visible if the user has already gone back
      if (popIfShowing(sceneId, isOverItsPage ? {popNum: 2} : {}) || !isOverItsPage) return;
      if (currentScene()?.key === below.routeName && getRoutes().at(-1)?.key === below.key) pop();
    },

    async leave() {
      const himself = {removedList: [activeUserId!], deleteType: 'DELETEBYSELF' as const};
      const hasLeft = await run(
        () => outcome(props.deleteGroupMembers, {platform: osName, groupId, ...himself}),
        `已退出该${noun}`,
      );
      if (hasLeft) popIfShowing(sceneId);
    },
  };
}

export type GroupSettingActions = ReturnType<typeof useGroupSettingActions>;
