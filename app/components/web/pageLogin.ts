import {LEAN, OWN_PAGES} from '@/app/environment';

const withoutLine = (address: string) => address.replace(/^https?:/, '');

/**
 * Whether a page may receive the session token: only our own pages over https, or over http from a backend that is
 * configured so, such as the local one. Files that users have uploaded never count as our pages.
 */
export function mayKnowSession(address: string): boolean {
  if (!OWN_PAGES.some(start => address.startsWith(start))) return false;
  const place = withoutLine(address);
  const backend = withoutLine(LEAN.serverURL);
  if (place.startsWith(backend) && /^\/+files\//.test(place.slice(backend.length))) return false;
  return address.startsWith('https:') || address.startsWith(`${LEAN.serverURL}/`);
}
