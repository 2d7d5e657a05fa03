import {countOf} from '@/app/cells/groups/GroupRow';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {open} from '@/app/router';
import type {MemberRow} from '@/packages/content/containers/groupPeople';
import {MemberCard} from '../blocks/MemberCard';
import {PeopleCard} from '../blocks/PeopleCard';
import type {GroupPageProps} from '../groupPage';
import {isRecognized} from './column';
import {handleToGroupMember} from './columnMembers';

export interface ColumnMemberPreviewProps extends GroupPageProps {
  /** How often the page was pulled down: the people are asked for anew. */
  pulls?: number;
}

/** The first people of a column, and the way to all of them. */
export const ColumnMemberPreview = (props: ColumnMemberPreviewProps) =>
  isRecognized(props.site) ? (
    <MemberCard page={props} pulls={props.pulls} groupType={SPECIAL_COLUMN} onPress={handleToGroupMember} />
  ) : (
    <ColumnEditorCard {...props} />
  );

/** The class star of a group has a place of his own. */
function ColumnEditorCard({site, groupType, membDetailInfos, adminCnt}: ColumnMemberPreviewProps) {
  const members: MemberRow[] = membDetailInfos ?? [];
  const editors = members.map(({userInfo}) => userInfo).filter(({id}) => id !== site.siteStarMem);
  return (
    <PeopleCard
      people={editors}
      text={`${countOf(adminCnt)}名编辑`}
      radius={4}
      onPress={() => open('GROUP_MEMBER', {groupId: site.id ?? '', groupType})}
    />
  );
}
