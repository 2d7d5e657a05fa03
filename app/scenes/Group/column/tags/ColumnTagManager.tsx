import {failureText} from '@/app/cells/runWithToast';
import {showToast} from '@/app/components/overlays/Toast';
import {osName} from '@/app/platform/os';
import {popIfShowing, type SceneProps, useScene} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import {useSubmit} from '../../../Publish/useSubmit';
import {ColumnTagPage} from './ColumnTagPage';
import {NO_PLATE, type TagChoice} from './columnTags';

/** Changes the plate and the tags of an existing column. */
export default function ColumnTagManager({groupId, updateGroup, ...props}: SceneProps['GROUP_EDIT_COLUMN_TAGS']) {
  const {id: sceneId} = useScene();
  const {isSubmitting, begin, end} = useSubmit();

  async function save({selectedPlateId, selectedTags: tags}: TagChoice) {
    if (!begin()) return;
    const groupInfo = {relativePlate: selectedPlateId || NO_PLATE, tags};
    const saved = await outcome(updateGroup, {platform: osName, groupId, groupInfo});
    if (saved.ok) showToast({text: '保存成功', type: 'success'});
    else showToast({text: failureText(saved.error, '保存失败')});
    if (!saved.ok || !popIfShowing(sceneId)) end();
  }
  return <ColumnTagPage {...props} isSaving={isSubmitting} onDone={save} />;
}
