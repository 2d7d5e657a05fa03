import {failureText} from '@/app/cells/runWithToast';
import {useForm} from '@/app/components/form/useForm';
import {showToast} from '@/app/components/overlays/Toast';
import {useBackToClose} from '@/app/components/overlays/useBackToClose';
import {hideKeyboard} from '@/app/platform/keyboard';
import {popIfShowing, useScene} from '@/app/router';
import type {Outcome} from '@/packages/common/outcome';

interface GroupFormOptions<V> {
  initial: V;
  /** Checked in this order. The text of the first mistake that was made is shown as a toast. */
  mistakes: (values: V) => [isMade: boolean, text: string][];
  save: (values: V) => Promise<Outcome>;
  /** Returns the toast for a refused save. Without `failure`, a refusal shows no toast. */
  failure?: (error: any) => string;
}

/** A form that changes one property of a group. Its page closes after saving. */
export function useGroupForm<V extends Record<string, string>>(name: string, options: GroupFormOptions<V>) {
  const {initial, mistakes, save, failure} = options;
  const {id: sceneId} = useScene();
  const form = useForm<V>(name, {
    initial,
    async onSubmit(fields) {
      hideKeyboard();
      const values = {...initial, ...fields};
      const mistake = mistakes(values).find(([isMade]) => isMade);
      if (mistake) return showToast({text: mistake[1]});
      const result = await save(values);
      if (result.ok) showToast({text: '保存成功', type: 'success'});
      else showToast({text: failureText(result.error, failure?.(result.error))});
      return result.ok && popIfShowing(sceneId);
    },
  });
  useBackToClose(form.submitting);
  return form;
}
