import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {osName} from '@/app/platform/os';
import type {SceneProps} from '@/app/router';
import {iGetInnerText} from '@/app/services/HtmlTextUtils';
import {outcome} from '@/packages/common/outcome';
import {LoadLatest} from '../../Common/LoadLatest';
import {CountedField} from './CountedField';
import {GroupFormLayout} from './GroupFormLayout';
import type {GroupFormProps} from './scenes';
import {useGroupForm} from './useGroupForm';

const LEAST = 10;
const LONGEST_DESC = 100;

/** Loads the newest description before editing, because another manager may have changed it. */
export default function GroupIntroEdit(props: SceneProps['GROUP_EDIT_INTRO_VIEW']) {
  const {title, groupObj, siteType, fetchGroupDetail} = props;
  const asked = {groupId: groupObj.id!, adminOnly: siteType === SPECIAL_COLUMN, noCache: true};
  return (
    <LoadLatest bar={{title, showLeftImage: true}} load={() => outcome(fetchGroupDetail, asked)}>
      {answer => <IntroForm {...props} groupObj={{...groupObj, desc: answer?.group.desc ?? groupObj.desc}} />}
    </LoadLatest>
  );
}

function IntroForm({title, groupObj, updateGroup}: GroupFormProps) {
  const form = useGroupForm('GroupEditDescForms', {
    initial: {desc: groupObj.desc ?? ''},
    mistakes: ({desc}) => [
      [!iGetInnerText(desc).trim(), '请填写简介'],
      [desc.length > LONGEST_DESC, `简介字数不能大于${LONGEST_DESC}个字`],
      [desc.length < LEAST, `简介字数不能小于${LEAST}个字`],
    ],
    save: ({desc}) =>
      outcome(updateGroup, {platform: osName, groupId: groupObj.id!, groupInfo: {desc: iGetInnerText(desc)}}),
    failure: () => '保存失败',
  });
  return (
    <GroupFormLayout title={title} form={form}>
      <CountedField multiline {...form.field('desc')} />
    </GroupFormLayout>
  );
}
