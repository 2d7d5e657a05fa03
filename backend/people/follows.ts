import type {FollowStatus} from '@/packages/common/contract/follows';
import type {Database} from '../database';
import './rows';

/** Who of the two users follows the other, from the side of `me`. */
export function followStatus(db: Database, me: string | undefined, other: string): FollowStatus {
  const follows = me && db.first('Follow', {follower: me, followee: other});
  const isFollowed = me && db.first('Follow', {follower: other, followee: me});
  if (follows) return isFollowed ? 'followedEach' : 'followed';
  return isFollowed ? 'beFollowed' : 'noFollowRelation';
}

// The first character of each letter in pinyin order. No syllable begins with I, U or V.
const FIRST_CHARACTERS = [...'阿八嚓哒妸发旮哈讥咔垃妈拏噢妑七呥仨他屲夕丫帀'];
const LETTERS = [...'ABCDEFGHJKLMNOPQRSTWXYZ'];
const byPinyin = new Intl.Collator('zh-Hans-CN-u-co-pinyin');

/** The letter under which a name is listed: "A" to "Z", else "#". */
export function firstLabel(name: string): string {
  const [first = ''] = name;
  if (/^[a-z]$/i.test(first)) return first.toUpperCase();
  if (!/^\p{Script=Han}$/u.test(first)) return '#';
  return LETTERS[FIRST_CHARACTERS.findLastIndex(character => byPinyin.compare(character, first) <= 0)] ?? '#';
}

/** All values of `firstLabel`. */
export const FIRST_LABELS = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ#'];
