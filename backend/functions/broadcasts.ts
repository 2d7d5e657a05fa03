import type {Context} from '../context';
import type {Row} from '../database';
import {fail} from '../errors';
import {notifyEverybody} from '../people/notices';
import type {Handlers} from './handlers';

declare module '../database' {
  interface Tables {
    /** A message from the platform to everybody. */
    SysBroad: {from: string; text: string};
  }
}

/** The caller, who runs the platform. */
function requireSysAdmin({requireMe}: Context): Row<'_User'> {
  const me = requireMe();
  return me.editorRole === 'SuperAdmin' ? me : fail(403);
}

const timeOf = ({createdAt}: {createdAt: string}) => Date.parse(createdAt);

export const broadcastFunctions = {
  wexaQueryBroadData: (_, {db}) => ({
    body: db.find('SysBroad').map(message => ({
      msgId: message.objectId,
      from: message.from,
      timestamp: timeOf(message),
      data: JSON.stringify({text: message.text}),
    })),
  }),

  wexaPostSysBroad({message: {text}}, context) {
    const {objectId: from} = requireSysAdmin(context);
    if (!text.trim()) fail(403, '广播内容不能为空');
    const message = context.db.create('SysBroad', {from, text});
    notifyEverybody(context.db, text);
    return {body: {result: {msgId: message.objectId, timestamp: timeOf(message)}}};
  },

  wexaDelSysBroad({msgId}, context) {
    requireSysAdmin(context);
    context.db.need('SysBroad', msgId);
    context.db.remove('SysBroad', msgId);
    return {};
  },
} satisfies Handlers;
