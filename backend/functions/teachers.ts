import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import type {Context} from '../context';
import type {Row} from '../database';
import {fail} from '../errors';
import {isCertifiedTeacher} from '../people/roles';
import {pick} from '../pick';
import {rawUserDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

const MAX_IMAGES = 9;

/** Returns the user to be certified: the caller, or a teacher without certification if the caller is certified. */
function requireCandidate({db, requireMe}: Context, userId: string): Row<'_User'> {
  const me = requireMe();
  const user = db.getOrThrow('_User', userId);
  const isForColleague = user.type === 'teacher' && !isCertifiedTeacher(db, user) && isCertifiedTeacher(db, me);
  return user.objectId === me.objectId || isForColleague ? user : fail(403);
}

export const teacherFunctions = {
  wexaSubmitTeacherIdentifyInfo({userId, desc, imageList}, context) {
    const {db} = context;
    const {detail} = requireCandidate(context, userId);
    if (db.getOrThrow('UserDetail', detail).teacherIdentifiedStatus === 'review_passed') fail(403);
    if (desc.length > MAX_LENGTHS.certification || imageList.length > MAX_IMAGES) fail(403, '内容过长');
    const existing = db.first('TeacherIdentify', {userId});
    if (existing) db.update('TeacherIdentify', existing.objectId, {desc, imageList});
    else db.create('TeacherIdentify', {userId, desc, imageList});
    db.update('UserDetail', detail, {teacherIdentifiedStatus: 'in_review'});
    return {detail: rawUserDetail(context, detail), data: {desc, imageList}};
  },

  wexaFetchTeacherIdentifyInfo({userId}, context) {
    requireCandidate(context, userId);
    const application = context.db.first('TeacherIdentify', {userId});
    return {data: application && pick(application, ['desc', 'imageList'])};
  },
} satisfies Handlers;
