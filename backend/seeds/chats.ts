import type {Database} from '../database';
import '../functions/messaging';
import {idFromName} from '../ids';
import {SAMPLE_VIDEO, tuneUrl} from '../media';
import {coverUrlFor, pictureUrl} from '../pictures';
import {findOrCreateChat, type MessageContent, markRead, postMessage, textMessage} from '../realtime/conversations';
import {daysAgo} from '../times';
import {
  CHATS_OF_STUDENT,
  CHATS_OF_TEACHER,
  type ChatMessage,
  SERVICE_DESKS,
  STUDENT_AND_TEACHER,
  type Turn,
} from './chatData';
import {createPerson} from './people';

const STUDENT = '林小满';
const TEACHER = '沈砚秋';
/** One minute as a part of a day: for `daysAgo`, a day has 16 waking hours. */
const MINUTE = 1 / 16 / 60;

/** The message type, the text and the file of a message with a picture, a sound or a video. */
function attachmentOf(said: Exclude<ChatMessage, string> | 'film'): {type: number; text: string; file: object} {
  if (said === 'film')
    return {type: 4, text: '[视频消息]', file: {mediaId: SAMPLE_VIDEO.address, duration: SAMPLE_VIDEO.duration}};
  if ('picture' in said) return {type: 2, text: '[图片消息]', file: {mediaId: coverUrlFor(said.picture)}};
  const duration = said.seconds * 1000;
  return {type: 3, text: '[语音消息]', file: {mediaId: tuneUrl(said.hum, said.seconds), duration}};
}

function contentOf(db: Database, writer: string, said: ChatMessage): MessageContent {
  const user = db.getOrThrow('_User', writer);
  if (typeof said === 'string' && said !== 'film') return textMessage(user, said);
  const {type, text, file} = attachmentOf(said as Exclude<ChatMessage, string> | 'film');
  const {_lcattrs} = textMessage(user, text);
  return {_lctype: type, _lctext: text, _lcattrs: {..._lcattrs, ...file}};
}

/** Creates a chat of two people with `pause` minutes between the turns. The last turn was `days` days ago. */
function talk(db: Database, people: [string, string], turns: Turn[], days: number, pause = 3) {
  const members = people.map(idFromName);
  const chat = findOrCreateChat(db, members);
  turns.forEach((turn, index) => {
    const from = members[index % 2];
    const since = days + (turns.length - 1 - index) * pause * MINUTE;
    [turn].flat().forEach((said, place) => {
      const createdAt = daysAgo(since - place * MINUTE);
      postMessage(db, chat, {from, content: contentOf(db, from, said), createdAt});
      // somebody who replies has read the messages before
      markRead(db, chat, from, createdAt);
    });
  });
}

/** Creates the accounts of the service desks. They have no password, so nobody can sign in with them. */
function desks(db: Database) {
  for (const {type, nickname, greeting} of SERVICE_DESKS) {
    const {objectId: user} = createPerson(db, {nickname, gender: 0, type: 'system', days: 600});
    db.update('_User', user, {password: undefined, avatar: pictureUrl('medal', nickname)});
    db.create('ServiceDesk', {type, user, greeting});
  }
}

/** Creates all chats. Their newest messages are unread. */
export function seedChats(db: Database) {
  desks(db);
  CHATS_OF_STUDENT.forEach(([other, ...turns], index) => void talk(db, [other, STUDENT], turns, 0.1 + index * 0.7));
  CHATS_OF_TEACHER.forEach(([other, ...turns], index) => void talk(db, [other, TEACHER], turns, 0.15 + index * 0.8));
  // a pause of some hours spreads this chat over several days
  talk(db, [STUDENT, TEACHER], STUDENT_AND_TEACHER, 0.05, 150);
  const [{nickname, greeting}] = SERVICE_DESKS;
  const question = ['我想换到初中3班，可以吗？', '可以的。请新班级的老师通过你的申请，旧作文会跟着你走。'];
  talk(db, [nickname, STUDENT], [greeting, ...question], 2);
}

/** Marks messages that are older than `days` days as read by everybody. */
export function markOldMessagesRead(db: Database, days: number) {
  const until = daysAgo(days);
  for (const conversation of db.find('_Conversation')) {
    const readers = conversation.sys ? db.find('_User').map(({objectId}) => objectId) : conversation.m;
    for (const user of readers) markRead(db, conversation, user, until);
  }
}
