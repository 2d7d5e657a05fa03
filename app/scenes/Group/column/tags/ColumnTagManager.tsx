import {runWithToast} from '@/app/cells/runWithToast';
import {popIfShowing, type SceneProps, useScene} from '@/app/router';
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
    const isSaved = await runWithToast(updateGroup, {groupId, groupInfo}, {success: '保存成功', failure: '保存失败'});
    if (!isSaved || !popIfShowing(sceneId)) end();
  }
  return <ColumnTagPage {...props} isSaving={isSubmitting} onDone={save} />;
}
