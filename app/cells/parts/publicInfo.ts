/** Fields that only the account's owner may see. */
type Private = Partial<Record<'phone' | 'email' | 'username' | 'token', string>>;

/** Removes the private fields, which the signed-in user's own info contains, before another page gets the user. */
export function publicInfo<User extends object>(user: User): Omit<User, keyof Private> {
  const {phone, email, username, token, ...rest} = user as User & Private;
  return rest;
}
