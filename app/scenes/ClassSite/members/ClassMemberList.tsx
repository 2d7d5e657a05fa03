import {memo} from 'react';
import {profileOpener} from '@/app/cells/people/PersonRow';
import {RefreshListView} from '@/app/components/lists/RefreshListView';
import {openEntries} from '@/app/components/menus/actionSheet';
import type {MemberRow} from '@/packages/content/containers/groupPeople';
import {ClassMemberCell, type ClassMemberCellProps} from './ClassMemberCell';
import {profileFrom} from './classMembers';
import {getActionSheetMenus, type ManagedClass} from './memberSheet';

/** The class and what is done with its members are needed where the viewer may have a role in it. */
interface ClassMemberListProps
  extends Pick<ClassMemberCellProps, 'activeUserId' | 'searchKey' | 'sortRule' | 'isGroupAdmin' | 'isSysAdmin'>,
    Partial<ManagedClass> {
  memberList: readonly MemberRow[];
}

const clickMember = ({membInfo}: MemberRow) => profileOpener(membInfo.userId, profileFrom(false))?.();

/** The people of a class. Whoever looks after it presses long on one of them. */
export const ClassMemberList = memo(function ClassMemberList({memberList, ...props}: ClassMemberListProps) {
  const isManager = props.isGroupOwner || props.isGroupAdmin;
  const openSheet = (member: MemberRow) => openEntries(getActionSheetMenus(props as ManagedClass, member));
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
      // these rows are low: more of them stand on a screen than in other lists
      windowSize={6}
      hideSeperator
      disableRefreshControl
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode="on-drag"
    />
  );
});
