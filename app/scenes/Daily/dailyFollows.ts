import type {BoundActions} from '@/packages/common/Container';
import type {DailyCard, DailyIssue} from '@/packages/common/contract/daily';
import type {fetchUserFollowStatus} from '@/packages/user/actions/follows';

/** The fields of a card that contain the id of a user or column. */
type Named = 'userId' | 'creatorId' | 'columnId';
type People = Pick<DailyCard, 'type'> & {[F in Named]?: Extract<DailyCard, {[G in F]: unknown}>[F]};

type Fetch = BoundActions<{ask: typeof fetchUserFollowStatus}>['ask'];

/** Loads whether the reader follows the users and columns in an issue, for its follow buttons. */
export function fetchDailyUserOrColumnFollowStatus(answer: {data: unknown[]}, fetchUserFollowStatus: Fetch) {
  const [issue] = answer.data as DailyIssue[];
  const named = (...fields: Named[]) =>
    (issue?.content ?? []).flatMap((card: People) => fields.flatMap(field => card[field] || []));
  const users = named('userId', 'creatorId');
  const columns = named('columnId');
  if (users.length) fetchUserFollowStatus({targetUserIds: users, type: 'user'});
  if (columns.length) fetchUserFollowStatus({targetUserIds: columns, type: 'group'});
}
