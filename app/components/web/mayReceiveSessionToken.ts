import {LEAN, OWN_PAGES} from '@/app/environment';

const withoutScheme = (address: string) => address.replace(/^https?:/, '');

/**
 * Whether a web page may receive the session token: only our own pages, over https, or over http if the configured
 * backend uses http, such as the local one. Files that users have uploaded never count as our pages.
 */
export function mayReceiveSessionToken(address: string): boolean {
  if (!OWN_PAGES.some(start => address.startsWith(start))) return false;
  const page = withoutScheme(address);
  const backend = withoutScheme(LEAN.serverURL);
  if (page.startsWith(backend) && /^\/+files\//.test(page.slice(backend.length))) return false;
  return address.startsWith('https:') || address.startsWith(`${LEAN.serverURL}/`);
}
