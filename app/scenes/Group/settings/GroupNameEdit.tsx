import {removeSpace} from '@/app/components/form/inputText';
import {osName} from '@/app/platform/os';
import {outcome} from '@/packages/common/outcome';
import {CountedField} from './CountedField';
import {GroupFormLayout} from './GroupFormLayout';
import type {GroupFormProps} from './scenes';
import {useGroupForm} from './useGroupForm';

const LONGEST_NAME = 16;

/** Edits the name of a column. */
export default function GroupNameEdit({title, groupObj, updateGroup}: GroupFormProps) {
  const form = useGroupForm('GroupEditNameForms', {
    initial: {name: groupObj.name ?? ''},
    mistakes: ({name}) => [
      [!name, '请填写专栏名'],
      [name.length > LONGEST_NAME, `专栏名称字数不能超过${LONGEST_NAME}个`],
    ],
    save: ({name}) => outcome(updateGroup, {platform: osName, groupId: groupObj.id!, groupInfo: {name}}),
    failure: () => '保存失败',
  });
  return (
    <GroupFormLayout title={title} form={form}>
      <CountedField {...form.field('name', removeSpace)} />
    </GroupFormLayout>
  );
}
