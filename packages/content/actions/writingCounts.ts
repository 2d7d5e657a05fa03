import type {PlainAction} from '@/packages/common/actions';
import type {RootState} from '@/packages/common/state';
import {addUserAchvDatasAction} from '@/packages/user/actions/social';
import {getAddUserListActions} from '@/packages/user/actions/users';
import {getUserAchvDatas} from '@/packages/user/selectors/belongings';
import {userDetailById} from '@/packages/user/selectors/session';
import type {Feed} from '../model/records/feed/Feed';

/** The words of a feed that count for its author: 0 after its text was deleted. */
export const effectiveWordCount = ({active, wordCount}: Pick<Feed, 'active' | 'wordCount'>) =>
  active === 1 ? wordCount : 0;

interface Written {
  words?: number;
  feeds?: number;
  reviews?: number;
}

const sum = (held = 0, more = 0) => Math.max(0, held + more);

/** Adds the given numbers to a user's stored counts. They are negative after a deletion. */
export function writingCountActions(state: RootState, userId: string | undefined, written: Written): PlainAction[] {
  const {words = 0, feeds = 0, reviews = 0} = written;
  if (!userId || !(words || feeds || reviews)) return [];
  const {id, wordCount, articleCount} = userDetailById(state, userId);
  const achvDatas = getUserAchvDatas(state, userId);
  const detail = {id, userId, wordCount: sum(wordCount, words), articleCount: sum(articleCount, feeds)};
  const counted = {
    ...achvDatas,
    feedCount: sum(achvDatas.feedCount, feeds),
    reviewCount: sum(achvDatas.reviewCount, reviews),
    wordCount: sum(achvDatas.wordCount, words),
  };
  return [
    ...(id ? getAddUserListActions({userList: [{detail}]}) : []),
    ...(Object.keys(achvDatas).length ? [addUserAchvDatasAction({userId, achvDatas: counted})] : []),
  ];
}
