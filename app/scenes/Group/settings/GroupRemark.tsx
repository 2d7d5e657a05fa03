import {removeSpace} from '@/app/components/form/inputText';
import {osName} from '@/app/platform/os';
import type {SceneProps} from '@/app/router';
import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import {outcome} from '@/packages/common/outcome';
import {CountedField} from './CountedField';
import {GroupFormLayout} from './GroupFormLayout';
import {useGroupForm} from './useGroupForm';

/** Edits the name of a member in his class: the user's own, or for managers that of `userId`. */
export default function GroupRemark(props: SceneProps['GROUP_EDIT_REMARK_VIEW']) {
  const {title, groupId, activeUserId = '', userId = activeUserId, updateGroupMemberInfos} = props;
  const form = useGroupForm('GroupEditRemarkForms', {
    initial: {penName: props.penName || props.activeUserInfo?.nickname || ''},
    mistakes: ({penName}) => [
      [!penName, '不能为空'],
      [penName.length > MAX_LENGTHS.nickname, `字数不能大于${MAX_LENGTHS.nickname}个`],
    ],
    save: ({penName}) => outcome(updateGroupMemberInfos, {platform: osName, groupId, userId, membInfo: {penName}}),
  });
  return (
    <GroupFormLayout title={title} form={form}>
      <CountedField
        {...form.field('penName', removeSpace)}
        placeholder={`请填写您的备注名，长度不能大于${MAX_LENGTHS.nickname}位`}
      />
    </GroupFormLayout>
  );
}
