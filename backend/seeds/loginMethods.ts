import type {Database} from '../database';
import {idFromName} from '../ids';
import {daysAgo} from '../times';
import {createPerson} from './people';

const EMAIL = 'baizhi@example.org';

/**
 * Creates accounts for testing how users sign in: with WeChat, frozen, with an unverified e-mail address, and just
 * invited.
 */
export function seedLoginAccounts(db: Database) {
  const weixin = {openId: 'wendi', unionId: 'union-wendi', accessToken: 'weixin:wendi', expiresAt: 1999999999};
  const withWechat = createPerson(db, {nickname: '闻笛', gender: 1, days: 40});
  db.update('_User', withWechat.objectId, {authData: {weixin}});

  const frozen = createPerson(db, {nickname: '齐远', gender: 1, phone: '13900000001', days: 200});
  db.update('_User', frozen.objectId, {frozen: true});

  const unconfirmed = createPerson(db, {nickname: '白芷', gender: 0, days: 50});
  db.update('_User', unconfirmed.objectId, {username: EMAIL, email: EMAIL, emailVerified: false});

  const {objectId: invited} = createPerson(db, {nickname: '小树苗', gender: 0, phone: '13900000002', days: 2});
  const inviter = idFromName('顾北辰');
  const code = db.first('UserDetail', {userId: inviter})?.inviteCode ?? '';
  db.create('Invite', {inviter, invited, code, status: 'registed', createdAt: daysAgo(2)});
}
