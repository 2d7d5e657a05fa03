import {LONGEST} from '@/packages/common/contract/limits';
import type {Context} from '../context';
import type {Row} from '../database';
import {fail} from '../errors';
import {isCertifiedTeacher} from '../people/roles';
import {pick} from '../pick';
import {rawUserDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

const MOST_IMAGES = 9;

/** The user to be certified: the caller, or another teacher for whom the caller, a certified teacher, applies. */
function candidate({db, requireMe}: Context, userId: string): Row<'_User'> {
  const me = requireMe();
  const user = db.getOrThrow('_User', userId);
  const speaksForHim = user.type === 'teacher' && !isCertifiedTeacher(db, user) && isCertifiedTeacher(db, me);
  return user.objectId === me.objectId || speaksForHim ? user : fail(403);
}

export const teacherFunctions = {
  wexaSubmitTeacherIdentifyInfo({userId, desc, imageList}, context) {
    const {db} = context;
    const {detail} = candidate(context, userId);
    if (db.getOrThrow('UserDetail', detail).teacherIdentifiedStatus === 'review_passed') fail(403);
    if (desc.length > LONGEST.certification || imageList.length > MOST_IMAGES) fail(403, '内容过长');
    const known = db.first('TeacherIdentify', {userId});
    if (known) db.update('TeacherIdentify', known.objectId, {desc, imageList});
    else db.create('TeacherIdentify', {userId, desc, imageList});
    db.update('UserDetail', detail, {teacherIdentifiedStatus: 'in_review'});
    return {detail: rawUserDetail(context, detail), data: {desc, imageList}};
  },

  wexaFetchTeacherIdentifyInfo({userId}, context) {
    candidate(context, userId);
    const held = context.db.first('TeacherIdentify', {userId});
    return {data: held && pick(held, ['desc', 'imageList'])};
  },
} satisfies Handlers;
