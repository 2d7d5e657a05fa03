import {open} from '@/app/router';
import {SettingBlock, type SettingsProps} from './SettingBlock';

export function ClassSettings(props: SettingsProps) {
  const {site, groupId, siteType, isGroupOwner, isGroupAdmin, updateGroup, changes, changeCover} = props;
  const form = {groupObj: site, siteType, updateGroup};
  const {penName, activeUserInfo, activeUserId, updateGroupMemberInfos} = props;
  const member = {groupId, penName, activeUserInfo, activeUserId, updateGroupMemberInfos};

  const openIntro = () =>
    open('GROUP_EDIT_INTRO_VIEW', {...form, title: '简介', fetchGroupDetail: props.fetchGroupDetail});
  const inviteCode = {
    title: '班级邀请码',
    text: site.inviteCode,
    action: () => open('CLASSSITE_INVITE', {groupId}),
  };
  const ownName = {
    title: '我的班级备注名',
    text: penName || activeUserInfo?.nickname,
    action: () => open('GROUP_EDIT_REMARK_VIEW', {...member, title: '更改班内备注名'}),
  };
  if (!isGroupAdmin) return <SettingBlock rows={[ownName, inviteCode]} />;
  return (
    <>
      <SettingBlock
        rows={[
          {title: '班级封面', avatarUri: site.coverImage, isAvatar: true, types: 'group', action: changeCover},
          {title: '班级简介', text: site.desc, action: openIntro},
        ]}
      />
      <SettingBlock
        rows={[
          {
            title: '学校',
            text: site.campus || '',
            action: () => open('SCHOOL_LIST_VIEW', {onChooseSchool: changes.saveSchool}),
          },
          {
            title: '班级名',
            text: site.name,
            action: () => open('CLASSSITE_EDIT_NAME_VIEW', {...form, groupId, title: '更改班级名'}),
          },
          inviteCode,
        ]}
      />
      <SettingBlock rows={[ownName]} />
      <SettingBlock
        rows={[
          isGroupOwner && {title: '成员管理', action: () => open('CLASS_MEMBERS', {groupId})},
          {title: '通知管理', action: () => open('CLASS_NOTICE', {groupId, title: '通知管理'})},
        ]}
      />
    </>
  );
}
