import type {Bound} from '@/packages/common/Container';
import type {DailyCard, DailyIssue} from '@/packages/common/contract/daily';
import type {fetchUserFollowStatus} from '@/packages/user/actions/follows';

/** Whom a card can name, whatever its kind. */
type Named = 'userId' | 'creatorId' | 'columnId';
type People = Pick<DailyCard, 'type'> & {[F in Named]?: Extract<DailyCard, {[G in F]: unknown}>[F]};

type Fetch = Bound<{ask: typeof fetchUserFollowStatus}>['ask'];

/** Asks how the reader stands to all whom an issue names, so that its buttons show it from the start. */
export function fetchDailyUserOrColumnFollowStatus(answer: {data: unknown[]}, fetchUserFollowStatus: Fetch) {
  const [issue] = answer.data as DailyIssue[];
  const named = (...fields: Named[]) =>
    (issue?.content ?? []).flatMap((card: People) => fields.flatMap(field => card[field] || []));
  const users = named('userId', 'creatorId');
  const columns = named('columnId');
  if (users.length) fetchUserFollowStatus({targetUserIds: users, type: 'user'});
  if (columns.length) fetchUserFollowStatus({targetUserIds: columns, type: 'group'});
}
