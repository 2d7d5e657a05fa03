import {getOwnValue} from '@/packages/common/getOwnValue';
import type {GroupMemberFields} from '@/packages/content/model/records/group/GroupMember';
import type {UserDetailFields} from '@/packages/user/records/UserDetail';

/** Compares objects by one of their fields, for `sort`. */
export const sortBy =
  <T>(key: keyof T, ascending = true) =>
  (one: T, other: T): number => {
    const direction = ascending ? 1 : -1;
    if (one[key] < other[key]) return -direction;
    return one[key] > other[key] ? direction : 0;
  };

interface MemberRow {
  membInfo?: Partial<Pick<GroupMemberFields, 'isOwner' | 'isAdmin'>>;
  detailInfo?: Partial<Pick<UserDetailFields, 'likeDegree' | 'articleCount' | 'wordCount'>>;
}

type Count = keyof NonNullable<MemberRow['detailInfo']>;

const countOf =
  (name: Count) =>
  ({detailInfo}: MemberRow) =>
    detailInfo?.[name] ?? 0;
const mostOf = (name: Count) => (row: MemberRow) => -countOf(name)(row);

/** For each rule, a function that returns the number by which members are sorted, the lowest first. */
const sortValues = {
  rule_default: ({membInfo}) => (membInfo?.isOwner ? 0 : membInfo?.isAdmin ? 1 : 2),
  rule_like: mostOf('likeDegree'),
  rule_article_descending: mostOf('articleCount'),
  rule_article_ascending: countOf('articleCount'),
  rule_word_descending: mostOf('wordCount'),
  rule_word_ascending: countOf('wordCount'),
} satisfies Record<string, (row: MemberRow) => number>;

export type MemberRule = keyof typeof sortValues;

/** Sorts the array itself. An unknown rule changes nothing. */
export function memberSortByRule<Row extends MemberRow>(members: Row[], rule: string): Row[] {
  const valueOf = getOwnValue(sortValues, rule);
  return valueOf ? members.sort((one, other) => valueOf(one) - valueOf(other)) : members;
}
