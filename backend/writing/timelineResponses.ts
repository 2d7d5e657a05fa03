import type {CommentRecordData} from '@/packages/common/contract/comments';
import type {FeedRecordData} from '@/packages/common/contract/feedShapes';
import type {GroupRecordData} from '@/packages/common/contract/timelines';
import type {ReadContext} from '../context';
import type {Row} from '../database';
import {distinct} from '../paging';
import {pick} from '../pick';
import {shownAuthor} from './access';
import {feedRecordData, rawComment, rawUsers, timelineEntry} from './responses';

/** A group in the form that lists of articles contain. */
export const groupRecordData = (group: Row<'Group'>): GroupRecordData => ({
  ...pick(group, ['name', 'subType', 'coverImage', 'abstUser']),
  id: group.objectId,
  creatorId: group.creator,
});

export function commentRecordData(reader: ReadContext, comment: Row<'Comment'>): CommentRecordData {
  const {objectId, parent, creator, replyTo, likeUsers, ...fields} = rawComment(reader, comment);
  const likers = likeUsers.map(user => user.objectId);
  return {
    ...fields,
    id: objectId,
    parent: parent.objectId,
    creatorId: creator.objectId,
    replyTo: replyTo?.objectId,
    likeUsers: likers,
    likeFlag: likers.some(id => id === reader.me?.objectId),
  };
}

export function timelinePage(reader: ReadContext, entries: Row<'Status'>[]) {
  const {db} = reader;
  const feeds = db.getAll('Feed', distinct(entries.map(({content}) => content)));
  const people = [...entries.map(({source}) => source), ...feeds.map(feed => shownAuthor(reader, feed))];
  return {
    datas: entries.map(entry => timelineEntry(reader, entry)),
    feedList: feeds.map((feed): FeedRecordData => feedRecordData(reader, feed)),
    userList: rawUsers(reader, people),
    groupList: db.getAll('Group', distinct(entries.map(({group}) => group))).map(groupRecordData),
  };
}
