import type {Bound} from '@/packages/common/Container';
import type {DailyIssue} from '@/packages/common/contract/daily';
import type {fetchUserFollowStatus} from '@/packages/user/actions/follows';

type Fetch = Bound<{ask: typeof fetchUserFollowStatus}>['ask'];

/** Asks how the reader stands to all whom the newest issue names, so that its buttons show it from the start. */
export function fetchDailyUserOrColumnFollowStatus(answer: {data: unknown[]}, fetchUserFollowStatus: Fetch) {
  const [issue] = answer.data as DailyIssue[];
  const named = (...fields: string[]) =>
    (issue?.content ?? []).flatMap(card => fields.map(field => (card as any)[field] as string).filter(Boolean));
  const users = named('userId', 'creatorId');
  const columns = named('columnId');
  if (users.length) fetchUserFollowStatus({targetUserIds: users, type: 'user'});
  if (columns.length) fetchUserFollowStatus({targetUserIds: columns, type: 'group'});
}
