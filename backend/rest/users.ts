import {randomBytes} from 'node:crypto';
import {FROZEN_ACCOUNT_ERROR} from '@/packages/common/contract/refusals';
import type {Row} from '../database';
import {fail} from '../errors';
import {accountNamed, createUser} from '../people/accounts';
import {limitGuesses} from '../people/guessLimit';
import {rewardInvite} from '../people/invites';
import {nicknameIfUsable} from '../people/nicknames';
import {hashPassword, isCorrectPassword} from '../people/passwords';
import {realtimeSignature} from '../people/realtimeSignature';
import {rawUser} from '../people/responses';
import {activeUserOfSession, endSessions, openSession} from '../people/sessions';
import {consumePhoneProof, consumeSmsCode, makeSmsCode, recordPhoneProof} from '../people/smsCodes';
import {sendVerificationMail} from './mails';
import {pointer} from './objects';
import type {Call, ServiceRoutes} from './routes';

export const userRoutes = {
  'POST /users'(call) {
    const {
      db,
      body: {password, ...fields},
    } = call;
    const {username, mobilePhoneNumber: phone} = fields;
    const nickname = nicknameIfUsable(db, fields.nickname);
    if (!username || !password) fail(403);
    const mobilePhoneVerified = phone !== undefined && consumePhoneProof(call, phone);
    const user = createUser(db, {...fields, nickname, password: hashPassword(password), mobilePhoneVerified});
    if (user.email) sendVerificationMail(call, user.email);
    return {objectId: user.objectId, createdAt: user.createdAt, sessionToken: openSession(db, user.objectId)};
  },

  'POST /login'(call) {
    const user = byPasswordOrCode(call);
    if (user.frozen) fail(FROZEN_ACCOUNT_ERROR.code);
    return signedIn(call, user, openSession(call.db, user.objectId));
  },

  'GET /users/me': call => (call.me ? signedIn(call, call.me, call.token) : fail(211)),

  'POST /requestSmsCode': sendCode,
  'POST /requestLoginSmsCode': sendCodeToAccount,
  'POST /requestPasswordResetBySmsCode': sendCodeToAccount,

  'POST /verifySmsCode/:code'(call) {
    recordPhoneProof(call, consumeSmsCode(call, call.params.code, call.body.mobilePhoneNumber));
    return {};
  },

  'POST /verifyMobilePhone/:code'(call) {
    const {db, params} = call;
    const owner = db.first('_User', {mobilePhoneNumber: consumeSmsCode(call, params.code)});
    if (owner) {
      db.update('_User', owner.objectId, {mobilePhoneVerified: true});
      rewardInvite(db, owner.objectId);
    }
    return {};
  },

  'PUT /resetPasswordBySmsCode/:code'(call) {
    const {db, params, body} = call;
    if (!body.password) fail(403);
    const {objectId} = byPhone(db, consumeSmsCode(call, params.code, body.mobilePhoneNumber));
    db.update('_User', objectId, {password: hashPassword(body.password)});
    endSessions(db, objectId);
    return {};
  },

  'POST /rtm/sign'({db, body}) {
    const user = activeUserOfSession(db, body.session_token) ?? fail(211);
    const timestamp = Date.now();
    const nonce = randomBytes(8).toString('hex');
    return {signature: realtimeSignature(user, timestamp, nonce), timestamp, nonce};
  },
} satisfies ServiceRoutes;

const signedIn = (call: Call, user: Row<'_User'>, sessionToken?: string) => {
  const {detail, ...fields} = rawUser({db: call.db, me: user}, user.objectId);
  return {...fields, detail: pointer('UserDetail', detail.objectId), updatedAt: user.updatedAt, sessionToken};
};

function byPasswordOrCode(call: Call): Row<'_User'> {
  const {db, body} = call;
  const {username, mobilePhoneNumber, email, password, smsCode} = body;
  if (smsCode) return byPhone(db, consumeSmsCode(call, smsCode, mobilePhoneNumber || fail(603)));
  const name = mobilePhoneNumber ? {mobilePhoneNumber} : email ? {email} : {username};
  const user = accountNamed(db, name) ?? fail(211, '账号不存在');
  return limitGuesses(call, () => isCorrectPassword(password, user.password)) ? user : fail(210);
}

const byPhone = (db: Call['db'], mobilePhoneNumber: string) => db.first('_User', {mobilePhoneNumber}) ?? fail(213);

function sendCodeToAccount(call: Call) {
  byPhone(call.db, call.body.mobilePhoneNumber);
  return sendCode(call);
}

function sendCode({db, body: {mobilePhoneNumber}, printMessage}: Call) {
  if (!mobilePhoneNumber) fail(403);
  printMessage(`发给 ${mobilePhoneNumber} 的短信验证码：${makeSmsCode(db, mobilePhoneNumber)}`);
  return {};
}
