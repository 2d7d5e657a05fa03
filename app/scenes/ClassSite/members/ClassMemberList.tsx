import {memo} from 'react';
import {profileOpener} from '@/app/cells/people/PersonRow';
import {RefreshListView} from '@/app/components/lists/RefreshListView';
import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import type {MemberRow} from '@/packages/content/containers/groupPeople';
import {ClassMemberCell, type ClassMemberCellProps} from './ClassMemberCell';
import {profileAttribution} from './classMembers';
import {getActionSheetMenus, type ManagedClass} from './memberSheet';

/** The props of `ManagedClass` are needed only where the viewer may be a manager of the class. */
interface ClassMemberListProps
  extends Pick<ClassMemberCellProps, 'activeUserId' | 'searchKey' | 'sortRule' | 'isGroupAdmin' | 'isSysAdmin'>,
    Partial<ManagedClass> {
  memberList: readonly MemberRow[];
}

const clickMember = ({membInfo}: MemberRow) => profileOpener(membInfo.userId, profileAttribution(false))?.();

/** The members of a class. For the owner and admins, a long press on a member opens a menu. */
export const ClassMemberList = memo(function ClassMemberList({memberList, ...props}: ClassMemberListProps) {
  const isManager = props.isGroupOwner || props.isGroupAdmin;
  const openSheet = (member: MemberRow) => openActionSheetWith(getActionSheetMenus(props as ManagedClass, member));
  return (
    <RefreshListView<MemberRow>
      data={memberList}
      keyExtractor={({membInfo}) => membInfo.userId!}
      renderItem={({item, index}) => (
        <ClassMemberCell
          {...props}
          data={item}
          isLastIndex={index === memberList.length - 1}
          itemClick={clickMember}
          itemLongClick={isManager ? openSheet : undefined}
        />
      )}
      // a screen holds many of these low rows, so fewer screens than in other lists are rendered in advance
      windowSize={6}
      hideSeperator
      disableRefreshControl
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode="on-drag"
    />
  );
});
