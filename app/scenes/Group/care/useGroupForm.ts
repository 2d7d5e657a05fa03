import {useForm} from '@/app/components/form/useForm';
import {showToast} from '@/app/components/overlays/Toast';
import {hideKeyboard} from '@/app/platform/keyboard';
import {popIfShowing, useScene} from '@/app/router';
import type {Outcome} from '@/packages/common/outcome';

interface GroupFormOptions<V> {
  initial: V;
  /** Each mistake with what is said of it; the first one counts. */
  mistakes: (values: V) => [isMade: boolean, text: string][];
  save: (values: V) => Promise<Outcome>;
  /** Without it a failure only leaves the form open. */
  failure?: (error: any) => string;
}

/** A form that changes one thing of a group, and closes. */
export function useGroupForm<V extends Record<string, string>>(name: string, options: GroupFormOptions<V>) {
  const {initial, mistakes, save, failure} = options;
  const {id: sceneId} = useScene();
  return useForm<V>(name, {
    initial,
    async onSubmit(fields) {
      hideKeyboard();
      const values = {...initial, ...fields};
      const mistake = mistakes(values).find(([isMade]) => isMade);
      if (mistake) return showToast({text: mistake[1]});
      const result = await save(values);
      if (result.ok) showToast({text: '保存成功', type: 'success'});
      else if (failure) showToast({text: failure(result.error)});
      return result.ok && popIfShowing(sceneId);
    },
  });
}
