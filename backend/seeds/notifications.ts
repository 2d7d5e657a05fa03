import type {Context} from '../context';
import type {Database, Row} from '../database';
import {idFromName} from '../ids';
import {feedLink, groupLink, userLink} from '../links';
import {notifyOfComment} from '../notices/comments';
import {notify, notifyMentioned, notifyOfGroupEvent} from '../notices/notices';
import {notifyOfFav, notifyOfGift, notifyOfLike, notifyOfReview} from '../notices/reactions';
import {sortNewestFirst} from '../paging';
import {isAllowed} from '../people/roles';
import {daysAgo} from '../times';
import {isPublicOriginal} from '../writing/access';
import {ownerOfVisibleParent} from '../writing/comments';
import {feedId} from './articles';
import {REPORTS, SYSTEM_NOTICES} from './chatData';
import {groupId} from './groups';

const [STUDENT, TEACHER, EDITOR] = ['林小满', '沈砚秋', '叶知微'].map(idFromName);

const THREE_DAYS = 3 * 24 * 3600_000;

export const actingAs = (db: Database, id: string): Context => {
  const me = db.getOrThrow('_User', id);
  return {db, me, requireMe: () => me, printMessage: () => {}};
};

/** Creates the notices of likes, gifts, reviews, comments and follows. */
function reactions(db: Database) {
  for (const like of db.find('Like')) {
    const {feed, comment, review} = {
      feed: db.get('Feed', like.parent),
      comment: db.get('Comment', like.parent),
      review: db.get('Review', like.parent),
    };
    if (feed) notifyOfLike(db, like, 'feed', feed.creator);
    else if (comment) notifyOfLike(db, like, 'comment', comment.creator);
    else if (review) notifyOfLike(db, like, 'review', review.creator);
  }
  for (const fav of db.find('FeedFav')) notifyOfFav(db, fav);
  for (const gift of db.find('LikeDetail')) notifyOfGift(db, gift);
  for (const review of db.find('Review')) if (review.article) notifyOfReview(db, review);
  for (const comment of db.find('Comment')) {
    const context = actingAs(db, comment.creator);
    notifyOfComment(context, comment, ownerOfVisibleParent(context, {id: comment.parentId, type: comment.parentType}));
  }
  for (const {follower, followee, createdAt} of db.find('Follow')) {
    const me = db.getOrThrow('_User', follower);
    notify({db, me}, followee, 'FOLLOW', [userLink(me), '关注了你'], {}, createdAt);
  }
}

/** Notifies the student and the teacher that comments and forwards mention them. */
function mentions(db: Database) {
  const comments = sortNewestFirst(db.find('Comment', {parentType: 'feed'}))
    .filter((_, index) => index % 6 === 0)
    .slice(0, 14);
  const forwards = sortNewestFirst(db.find('Status', {inboxType: 'timeline', type: 'repostFeed'}))
    .filter((_, index) => index % 6 === 0)
    .slice(0, 6);
  for (const user of [STUDENT, TEACHER]) {
    const {nickname} = db.getOrThrow('_User', user);
    const name = (doer: string, feed: Row<'Feed'>, told: Parameters<typeof notifyMentioned>[3], createdAt: string) =>
      notifyMentioned(actingAs(db, doer), [{id: user, nickname}], feedLink(feed), told, createdAt);
    for (const {objectId: id, parentId, creator, createdAt} of comments) {
      name(creator, db.getOrThrow('Feed', parentId), {type: 'comment', id, parentId, parentType: 'feed'}, createdAt);
    }
    for (const {objectId: id, content, source, createdAt} of forwards) {
      const entry = {type: 'atUser', id, statusId: id, parentId: id, parentType: 'status'} as const;
      name(source, db.getOrThrow('Feed', content), entry, createdAt);
    }
  }
}

function reports(db: Database) {
  REPORTS.forEach(([title, type, typeLabel, reason], index) => {
    const feed = db.getOrThrow('Feed', feedId(title));
    const createdAt = daysAgo(0.2 + index * 0.9);
    const creator = idFromName(index % 2 ? '许多多' : '陶然');
    const applyStatus = index > 8 ? 'approved' : 'approving';
    const report = {feed: feed.objectId, type, typeLabel, reason, creator, applyStatus, createdAt} as const;
    const {objectId: reportId} = db.create('Ratout', report);
    const told = {reportId, feedId: feed.objectId, title: feed.title, typeLabel, reason};
    for (const {objectId} of db.find('_User', user => isAllowed(db, user, 'HANDLE_USER_REPORT'))) {
      notify({db}, objectId, 'RATOUT', ['有人举报了', feedLink(feed)], told, createdAt);
    }
  });
}

/** Notifies the owners of groups of new followers, and the student and the teacher of decisions and announcements. */
function groups(db: Database) {
  for (const {group, user, createdAt} of db.find('GroupFollow')) {
    const held = db.getOrThrow('Group', group);
    const me = db.getOrThrow('_User', user);
    notifyOfGroupEvent({db, me}, held, 'GROUP_FOLLOWED', [userLink(me), '关注了', groupLink(held)], {
      to: [held.creator],
      createdAt,
    });
  }
  const [plate, workshop, ownClass, campus, activity, column] = [
    groupId('成长习作'),
    groupId('故事工坊'),
    groupId('初中2班', '纸鹤中学'),
    groupId('纸鹤中学'),
    groupId('寄给春天的一封信'),
    groupId('批改本的边角'),
  ].map(id => db.getOrThrow('Group', id));
  const editor = {db, me: db.getOrThrow('_User', EDITOR)};
  const teacher = {db, me: db.getOrThrow('_User', TEACHER)};

  for (const user of [STUDENT, TEACHER]) {
    const articles = sortNewestFirst(db.find('Feed', feed => feed.creator === user && isPublicOriginal(feed)));
    const [first, second = first] = articles;
    const at = (days: number, content?: string) => ({to: [user], createdAt: daysAgo(days), content});
    const taken = (group: Row<'Group'>, days: number) =>
      notifyOfGroupEvent(
        editor,
        group,
        'CONTRIBUTION_APPLICATION_APPROVED',
        [groupLink(group), '收录了你的文章', feedLink(first)],
        at(days),
      );
    taken(plate, 1.5);
    taken(activity, 2.5);
    const refusal = [groupLink(workshop), '没有收录你的文章', feedLink(second)];
    notifyOfGroupEvent(
      editor,
      workshop,
      'CONTRIBUTION_APPLICATION_REJECTED',
      refusal,
      at(3, '故事很好，换一个更短的开头再来。'),
    );
    const words = '这个星期五下午，图书馆开到八点，欢迎来写作业以外的字。';
    notifyOfGroupEvent(editor, campus, 'GROUP_BROADCAST_SPECIAL', [groupLink(campus), '发布了公告'], at(0.7, words));
  }

  const joined = [groupLink(ownClass), '通过了你的加入申请'];
  notifyOfGroupEvent(teacher, ownClass, 'MEMBER_APPLICATION_APPROVED', joined, {to: [STUDENT], createdAt: daysAgo(80)});
  const praise = [
    userLink(editor.me),
    '标注了',
    groupLink(column),
    '里的',
    feedLink(db.getOrThrow('Feed', feedId('作文课上的沉默'))),
  ];
  notifyOfGroupEvent(editor, column, 'CONTRIBUTION_FEED_MARKED', praise, {
    to: [TEACHER],
    createdAt: daysAgo(1.2),
    content: '值得慢慢读',
  });
}

/** Notifies a pupil of the score and the mark for his homework. */
export function notifyOfMark(db: Database, handedIn: Row<'Status'>, createdAt: string) {
  const {score, markup, customMarkup = []} = db.getOrThrow('StatusMetadata', handedIn.metadata);
  const group = db.getOrThrow('Group', handedIn.group);
  const teacher = {db, me: db.getOrThrow('_User', group.creator)};
  const where = [groupLink(group), '里的', feedLink(db.getOrThrow('Feed', handedIn.content))];
  const told = {to: [handedIn.source], createdAt};
  if (score) {
    const words = [userLink(teacher.me), `打了${score}分：`, ...where];
    notifyOfGroupEvent(teacher, group, 'CONTRIBUTION_FEED_SCORED', words, told);
  }
  if (markup || customMarkup.length) {
    const words = [userLink(teacher.me), '标注了', ...where];
    notifyOfGroupEvent(teacher, group, 'CONTRIBUTION_FEED_MARKED', words, {...told, content: customMarkup[0]});
  }
}

/** Notifies pupils of their marks, three days after they handed in the homework. */
function marks(db: Database) {
  for (const handedIn of db.find('Status', {type: 'postHomework'})) {
    notifyOfMark(db, handedIn, new Date(Date.parse(handedIn.createdAt) + THREE_DAYS).toISOString());
  }
}

function news(db: Database) {
  SYSTEM_NOTICES.forEach(([words, text, jumpType], index) => {
    for (const user of [STUDENT, TEACHER]) {
      const link = {text, jumpType, jumpId: user};
      notify({db}, user, 'SYSTEM', [words, link], {}, daysAgo(0.6 + index * 5));
    }
  });
}

/** Creates the notices about everything in the sample data, with the times at which users would have got them. */
export function seedNotifications(db: Database) {
  reactions(db);
  mentions(db);
  reports(db);
  groups(db);
  marks(db);
  news(db);
}
