import {atLeastZero} from '@/app/cells/groups/GroupRow';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {open} from '@/app/router';
import type {MemberRow} from '@/packages/content/containers/groupPeople';
import {MembersCard} from '../blocks/MembersCard';
import {PeopleCard} from '../blocks/PeopleCard';
import type {GroupPageProps} from '../groupPage';
import {isRecognized} from './column';
import {handleToGroupMember} from './columnMembers';

export interface ColumnMemberPreviewProps extends GroupPageProps {
  /** Counts the refreshes of the page. Each change reloads the members. */
  refreshCount?: number;
}

/** The first members of a column, or its editors if nobody else can contribute. A tap opens the full list. */
export const ColumnMemberPreview = (props: ColumnMemberPreviewProps) =>
  isRecognized(props.site) ? (
    <MembersCard
      page={props}
      refreshCount={props.refreshCount}
      groupType={SPECIAL_COLUMN}
      onPress={handleToGroupMember}
    />
  ) : (
    <ColumnEditorCard {...props} />
  );

function ColumnEditorCard({site, groupType, membDetailInfos, adminCnt}: ColumnMemberPreviewProps) {
  const members: MemberRow[] = membDetailInfos ?? [];
  const editors = members.map(({userInfo}) => userInfo).filter(({id}) => id !== site.siteStarMem);
  return (
    <PeopleCard
      people={editors}
      text={`${atLeastZero(adminCnt)}名编辑`}
      radius={4}
      onPress={() => open('GROUP_MEMBER', {groupId: site.id ?? '', groupType})}
    />
  );
}
