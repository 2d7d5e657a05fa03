import type {CommentParentType} from '@/packages/common/contract/feedShapes';
import {GIFTS} from '@/packages/common/contract/feeds';
import {notifyStaticLikeType} from '@/packages/common/contract/messaging';
import type {Database, Row} from '../database';
import {feedLink, userLink} from '../links';
import {threadRootOf} from '../writing/comments';
import {notify} from './notices';

// Each function notifies the author of the article or text. The notice has the time of the reaction.

export function notifyOfLike(
  db: Database,
  {parent, user, createdAt}: Row<'Like'>,
  parentType: CommentParentType,
  owner: string,
) {
  const me = db.getOrThrow('_User', user);
  const {feed, group, link} = threadRootOf(db, {id: parent, type: parentType});
  const {abstract: content = ''} = db.get('Comment', parent) ?? {};
  const thread = {feedId: feed?.objectId, title: feed?.title, groupId: group?.objectId};
  const words = parentType === 'feed' ? '喜欢你的文章' : '喜欢你写的话，见';
  const told = {...thread, likeType: notifyStaticLikeType.NORMAL_LIKE, parentId: parent, parentType, content} as const;
  notify({db, me}, owner, 'LIKE', [userLink(me), words, link], told, createdAt);
}

export function notifyOfGift(db: Database, {feed: feedId, sender, gift, createdAt}: Row<'LikeDetail'>) {
  const me = db.getOrThrow('_User', sender);
  const feed = db.getOrThrow('Feed', feedId);
  const {name: giftName, point} = GIFTS[gift];
  const told = {feedId, title: feed.title, parentId: feedId, parentType: 'feed', content: ''} as const;
  const sent = {likeType: notifyStaticLikeType.DELUXE_LIKE, giftType: gift, giftName, point} as const;
  const sentence = [userLink(me), `送来${giftName}，给`, feedLink(feed)];
  notify({db, me}, feed.creator, 'LIKE', sentence, {...told, ...sent}, createdAt);
}

export function notifyOfFav(db: Database, {feed: feedId, user, createdAt}: Row<'FeedFav'>) {
  const me = db.getOrThrow('_User', user);
  const feed = db.getOrThrow('Feed', feedId);
  const sentence = [userLink(me), '收藏了你的文章', feedLink(feed)];
  notify({db, me}, feed.creator, 'FAV', sentence, {feedId, title: feed.title}, createdAt);
}

export function notifyOfReview(db: Database, {objectId: id, parent, creator, article, score, pubTime}: Row<'Review'>) {
  const me = db.getOrThrow('_User', creator);
  const feed = db.getOrThrow('Feed', parent);
  const {abstract: content} = db.getOrThrow('Article', article);
  const told = {feedId: parent, title: feed.title, id, content, reviewScore: `${score}`};
  notify({db, me}, feed.creator, 'REVIEW', [userLink(me), '点评了你的文章', feedLink(feed)], told, pubTime);
}
