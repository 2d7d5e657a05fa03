import type {Context} from '../context';
import type {Row} from '../database';
import {fail} from '../errors';
import {announcements, notifyEverybody} from '../notices/notices';
import type {Handlers} from './handlers';

function requireSysAdmin({requireMe}: Context): Row<'_User'> {
  const me = requireMe();
  return me.editorRole === 'SuperAdmin' ? me : fail(403);
}

const timeOf = ({createdAt}: {createdAt: string}) => Date.parse(createdAt);

export const broadcastFunctions = {
  wexaQueryBroadData: (_, {db}) => ({
    body: announcements(db).map(message => ({
      msgId: message.objectId,
      from: message.from,
      timestamp: timeOf(message),
      data: JSON.stringify({text: JSON.parse(message.data)._lctext}),
    })),
  }),

  wexaPostSysBroad({message: {text}}, context) {
    const {objectId: from} = requireSysAdmin(context);
    if (!text.trim()) fail(403, '广播内容不能为空');
    const message = notifyEverybody(context.db, from, text);
    return {body: {result: {msgId: message.objectId, timestamp: timeOf(message)}}};
  },

  wexaDelSysBroad({msgId}, context) {
    requireSysAdmin(context);
    const {objectId} = announcements(context.db).find(({objectId}) => objectId === msgId) ?? fail(101);
    context.db.remove('Message', objectId);
    return {};
  },
} satisfies Handlers;
