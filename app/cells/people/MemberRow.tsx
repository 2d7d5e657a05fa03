import {StyleSheet, Text, View} from 'react-native';
import {CLASS_SITE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import type {Identity} from '@/app/constants/identities';
import {Colors, Sizes} from '@/app/constants/Theme';
import {getTypeOrAllInfo, type UserSchool} from '@/app/constants/userTypes';
import {getOwnValue} from '@/packages/common/getOwnValue';
import type {Author} from '../parts/AuthorView';
import {PersonRow, type PersonRowProps} from './PersonRow';

/** `type` is 0 for a student, 1 for a guest, 2 for a teacher, 3 for a role in the group. */
interface RoleTag {
  type: number;
  text: string;
}

interface RoleTagsProps {
  nickName?: string;
  role: RoleTag[];
  /** Longer names are cut to this many characters. */
  maximum?: number;
  height?: number;
}

const colors = ['#6FD473', '#C1A174', '#FFCF1F', '#C08787'];

/** A member's name, followed by his roles. */
export const RoleTags = ({nickName = '', role, maximum, height}: RoleTagsProps) => (
  <View style={[styles.line, {height}]}>
    <Text numberOfLines={1} style={styles.name}>
      {maximum && nickName.length > maximum ? `${nickName.slice(0, maximum)}...` : nickName}
    </Text>
    {role.map(({type, text}) => (
      <View key={text} style={[styles.badge, {backgroundColor: colors[type] ?? colors[0]}]}>
        <Text style={styles.badgeText}>{text}</Text>
      </View>
    ))}
  </View>
);

const kinds: Record<Exclude<Identity, 'teacher'> | 'student', RoleTag> = {
  normal: {type: 0, text: '学生'},
  student: {type: 0, text: '学生'},
  other: {type: 1, text: '嘉宾'},
  parent: {type: 1, text: '嘉宾'},
};
const teacher = {type: 2, text: '老师'};

/** A user's roles in a group. */
export interface MemberRoles {
  isAdmin?: boolean;
  isOwner?: boolean;
}

function rolesOf(userType: string, subType?: string, {isAdmin, isOwner}: MemberRoles = {}) {
  const roles = [getOwnValue(kinds, userType) ?? teacher];
  if (subType === CLASS_SITE && isAdmin) roles.push({type: 3, text: '管理者'});
  if (subType === SPECIAL_COLUMN && isAdmin && !isOwner) roles.push({type: 3, text: '编辑'});
  if (isOwner) roles.push({type: 3, text: '创建者'});
  return roles;
}

interface MemberRowProps extends Pick<PersonRowProps, 'right' | 'onPress' | 'onLongPress'> {
  user: Author;
  detail?: UserSchool;
  member?: MemberRoles;
  /** The kind of the group. */
  subType?: string;
  longestName?: number;
}

export function MemberRow({user, detail, member, subType, longestName, ...rest}: MemberRowProps) {
  const {type = '', nickname} = user;
  return (
    <PersonRow
      ignoresLongPress
      {...rest}
      user={user}
      name={<RoleTags nickName={nickname} role={rolesOf(type, subType, member)} maximum={longestName} />}
      line={Object.hasOwn(kinds, type) ? getTypeOrAllInfo(detail, type) : detail?.school}
      divider="indented"
    />
  );
}

const styles = StyleSheet.create({
  line: {flexDirection: 'row', alignItems: 'center', gap: 4},
  name: {flexShrink: 1, fontSize: Sizes.font15, lineHeight: 21, fontWeight: 'bold', color: Colors.mainTextColor},
  badge: {flexShrink: 0, paddingHorizontal: 7, borderRadius: 9.5},
  badgeText: {fontSize: Sizes.font10, lineHeight: 15, color: Colors.white},
});
