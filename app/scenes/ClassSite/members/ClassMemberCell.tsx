import {StyleSheet, Text, View} from 'react-native';
import {PersonRow, profileOpener} from '@/app/cells/people/PersonRow';
import {HighlightedText} from '@/app/components/HighlightedText';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {UserTypeTag} from '@/app/components/UserTypeTag';
import {Colors, Sizes} from '@/app/constants/Theme';
import {getTypeOrAllInfo, MANAGER, ONESELF, OWNER} from '@/app/constants/userTypes';
import type {MemberRow} from '@/packages/content/containers/groupPeople';
import {getCountText, getPenName, profileAttribution} from './classMembers';
import {StarAvatar} from './StarAvatar';

export interface ClassMemberCellProps {
  data: MemberRow;
  starUserId?: string;
  /** The searched text, highlighted in the names. */
  searchKey?: string;
  activeUserId?: string;
  sortRule?: string;
  isLastIndex?: boolean;
  isGroupAdmin?: boolean;
  isSysAdmin?: boolean;
  itemClick: (member: MemberRow) => void;
  itemLongClick?: (member: MemberRow) => void;
}

export function ClassMemberCell({data, searchKey, activeUserId, sortRule, ...props}: ClassMemberCellProps) {
  const {membInfo, userInfo, detailInfo} = data;
  const {itemClick, itemLongClick} = props;
  const {userId} = membInfo;
  const isSelf = userId === activeUserId;
  const isStar = userId !== undefined && userId === props.starUserId;
  const openProfile = profileOpener(userId, profileAttribution(isStar));
  const role = membInfo.isOwner ? OWNER : membInfo.isAdmin ? MANAGER : undefined;
  return (
    <PersonRow
      picture={
        isStar ? (
          <StarAvatar user={userInfo} size={SIZE} onPress={openProfile} />
        ) : (
          <RoundAvatar person={userInfo} size={SIZE} onPress={openProfile} />
        )
      }
      name={
        <View style={styles.line}>
          <HighlightedText
            numberOfLines={1}
            searchKey={searchKey}
            text={getPenName(data, isSelf, props.isGroupAdmin || props.isSysAdmin)}
            style={styles.name}
          />
          <UserTypeTag userType={role} />
          <UserTypeTag userType={userInfo.type} />
          {isSelf && <UserTypeTag userType={ONESELF} />}
        </View>
      }
      line={getTypeOrAllInfo(detailInfo, userInfo.type)}
      right={<Text style={styles.count}>{getCountText(data, sortRule)}</Text>}
      onPress={isSelf ? undefined : () => itemClick(data)}
      onLongPress={itemLongClick && (() => itemLongClick(data))}
      ignoresLongPress
      divider={props.isLastIndex ? 'full' : 'indented'}
      style={styles.row}
    />
  );
}

const SIZE = 40;

const styles = StyleSheet.create({
  row: {minHeight: 67},
  line: {flexDirection: 'row', alignItems: 'center', gap: 4},
  name: {flexShrink: 1, maxWidth: 120, fontSize: Sizes.font15, lineHeight: 21, fontWeight: 'bold'},
  count: {fontSize: Sizes.font12, color: Colors.text75},
});
