import {randomBytes} from 'node:crypto';
import type {Database} from '../database';
import {fail} from '../errors';
import {accountNamed} from '../people/accounts';
import {rewardInvite} from '../people/invites';
import {hashPassword} from '../people/passwords';
import {endSessions} from '../people/sessions';
import {type Call, NonJsonResponse, type Routes, type ServiceRoutes} from './routes';

const LIFETIME = 24 * 3600000;

declare module '../database' {
  interface Tables {
    /** A link in a mail, which works once. */
    MailLink: {user: string; purpose: 'verify' | 'reset'; secret: string; expires: string};
  }
}

export const mailRoutes = {
  'POST /requestEmailVerify'(call) {
    sendVerificationMail(call, call.body.email);
    return {};
  },

  'POST /requestPasswordReset'(call) {
    sendLink(call, call.body.email, 'reset', '重设密码');
    return {};
  },
} satisfies ServiceRoutes;

export const sendVerificationMail = (call: Call, email: string) => sendLink(call, email, 'verify', '验证邮箱');

function sendLink({db, printMessage, home}: Call, email: string, purpose: 'verify' | 'reset', title: string) {
  const {objectId: user} = accountNamed(db, {email}) ?? fail(205);
  const secret = randomBytes(16).toString('hex');
  db.create('MailLink', {user, purpose, secret, expires: new Date(Date.now() + LIFETIME).toISOString()});
  printMessage(`发给 ${email} 的邮件，${title}：${home}/mail/${purpose}/${secret}`);
}

/** The pages that the links lead to. */
export const mailPages: Routes = {
  'GET /mail/verify/:secret'({db, params}) {
    const user = consumeMailLink(db, 'verify', params.secret);
    if (!user) return page('<p>链接已失效。验证过的邮箱，可以直接回到应用登录。</p>');
    db.update('_User', user, {emailVerified: true});
    rewardInvite(db, user);
    return page('<p>邮箱已验证，请回到应用登录。</p>');
  },

  'GET /mail/reset/:secret': () =>
    page(
      '<form method="post"><input name="password" type="password" required placeholder="新密码"> <button>保存</button></form>',
    ),

  'POST /mail/reset/:secret'({db, params, body}) {
    const password = new URLSearchParams(String(body)).get('password') || fail(403);
    const user = consumeMailLink(db, 'reset', params.secret);
    if (!user) return page('<p>链接已失效，密码没有改变。</p>');
    db.update('_User', user, {password: hashPassword(password)});
    endSessions(db, user);
    return page('<p>密码已更新，请回到应用登录。</p>');
  },
};

/** Uses up a link and returns its user; undefined if it is invalid or has expired. */
function consumeMailLink(db: Database, purpose: 'verify' | 'reset', secret: string): string | undefined {
  const link = db.first('MailLink', {purpose, secret});
  if (!link || link.expires < new Date().toISOString()) return undefined;
  db.remove('MailLink', link.objectId);
  return link.user;
}

const page = (content: string) =>
  new NonJsonResponse(
    'text/html; charset=utf-8',
    `<!doctype html><html lang="zh"><meta name="viewport" content="width=device-width"><title>WEXA</title>${content}</html>`,
    true,
  );
