import type {RawUser} from '@/packages/common/contract/shapes';
import type {ReadContext} from '../context';
import type {Row} from '../database';

/** A user in the form that responses contain. Private fields are only for the user himself. */
export function rawUser({db, me}: ReadContext, userId: string): RawUser {
  const user = db.getOrThrow('_User', userId);
  const {objectId, nickname, avatar, gender, type, createdAt, detail} = user;
  const shown = {objectId, nickname, avatar, gender, type, createdAt, detail: {objectId: detail}};
  return objectId === me?.objectId ? {...shown, ...privateFields(user)} : shown;
}

const privateFields = ({username, mobilePhoneNumber, mobilePhoneVerified, email, emailVerified}: Row<'_User'>) => ({
  username,
  mobilePhoneNumber,
  mobilePhoneVerified: Boolean(mobilePhoneVerified),
  email,
  emailVerified: Boolean(emailVerified),
});
