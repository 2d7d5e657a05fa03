import {randomBytes, scryptSync, timingSafeEqual} from 'node:crypto';

const hash = (password: string, salt: string) => scryptSync(password, salt, 32, {N: 4096});

export function hashPassword(password: string): string {
  const salt = randomBytes(12).toString('hex');
  return `${salt}:${hash(password, salt).toString('hex')}`;
}

export function isCorrectPassword(password: unknown, stored: string | undefined): boolean {
  if (typeof password !== 'string' || !stored) return false;
  const [salt, expected] = stored.split(':');
  return timingSafeEqual(hash(password, salt), Buffer.from(expected, 'hex'));
}

/**
 * The password that an account without one gets when its first mobile number is verified. Undefined if
 * `BACKEND_DEFAULT_PASSWORD` isn't set: such users sign in by SMS code.
 */
export function defaultPasswordHash(): string | undefined {
  const {BACKEND_DEFAULT_PASSWORD: password} = process.env;
  return password ? hashPassword(password) : undefined;
}
