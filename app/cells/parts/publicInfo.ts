/** What only the account itself may know. */
type Private = Partial<Record<'phone' | 'email' | 'username' | 'token', string>>;

/** Somebody as another page may hear of him: the signed-in user's own info holds more. */
export function publicInfo<User extends object>(user: User): Omit<User, keyof Private> {
  const {phone, email, username, token, ...rest} = user as User & Private;
  return rest;
}
