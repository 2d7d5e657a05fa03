import {StyleSheet, Text} from 'react-native';
import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {openColumnMembers} from '../column/columnMembers';
import {SettingBlock, type SettingsProps} from './SettingBlock';

const AUDIT_TIMES = ['1天内', '1-2天', '1周内'];

interface ColumnSettingsProps extends SettingsProps {
  contactSupport: () => void;
}

/** Settings of columns, and of every other group that isn't a class. */
export function ColumnSettings(props: ColumnSettingsProps) {
  const {site, groupId, siteType, updateGroup, changes, changeCover, contactSupport} = props;
  const {status, preferAuditTime = ''} = site;
  const form = {groupObj: site, siteType, updateGroup};
  const isManager = props.isGroupOwner || props.isGroupAdmin;
  const isOpen = status === 'recognized';
  const isGranted = Boolean(status) && status !== 'unallow';

  const openName = () => open('GROUP_EDIT_NAME_VIEW', {...form, title: '更改专栏名'});
  const openIntro = () =>
    open('GROUP_EDIT_INTRO_VIEW', {...form, title: '简介', fetchGroupDetail: props.fetchGroupDetail});
  const chooseStatus = () =>
    open('ACTION_SHEET', {
      operations: [
        {
          text: '开启',
          desc: '开放其他用户投稿 作品需专栏编辑审核',
          event: () => changes.save({status: 'recognized'}),
        },
        {text: '关闭', desc: '仅专栏创建者和编辑投稿', event: () => changes.save({status: 'unrecognized'})},
      ],
    });
  const chooseAuditTime = () =>
    openActionSheetWith(AUDIT_TIMES.map(time => [time, () => changes.save({preferAuditTime: time})] as const));
  const openTags = () =>
    open('GROUP_EDIT_COLUMN_TAGS', {
      selectedTags: [...(site.tags ?? [])],
      selectedPlateId: site.relativePlate || '',
      tags: props.tagList,
      groupId,
      updateGroup,
    });

  return (
    <>
      <SettingBlock
        rows={[
          {title: '专栏封面', avatarUri: site.coverImage, isAvatar: true, types: 'group', action: changeCover},
          {title: '专栏名', text: site.name, action: openName},
          {title: '专栏简介', text: site.desc, action: openIntro},
        ].map(row => (isManager ? row : {...row, action: undefined, hiddenArrow: true}))}
      />
      {isManager && (
        <SettingBlock
          rows={[
            {title: '是否允许投稿', text: isOpen ? '开启' : '关闭', isVeiled: !isGranted, action: chooseStatus},
            {title: '投稿审核时间', text: preferAuditTime || '1周内', isVeiled: !isOpen, action: chooseAuditTime},
          ]}
        />
      )}
      {!isGranted && (
        <Text style={styles.tip}>
          当前仅专栏编辑可以投稿，优秀的专栏将陆续开通公开投稿权限，如有疑问，请联系
          <Text accessibilityRole="link" onPress={contactSupport} style={styles.link}>
            WEXA课代表
          </Text>
        </Text>
      )}
      {isManager && (
        <SettingBlock
          rows={[
            isOpen
              ? {title: '成员管理', action: () => openColumnMembers(props, true)}
              : {title: '编辑管理', action: () => open('GROUP_MEMBER', {groupId, groupType: SPECIAL_COLUMN})},
            {title: '标签管理', action: openTags},
          ]}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  tip: {paddingHorizontal: 15, fontSize: Sizes.font12, lineHeight: 18, color: Colors.text96},
  link: {color: Colors.mainColor},
});
