import {LEAN, OWN_PAGES} from '@/app/environment';

const withoutLine = (address: string) => address.replace(/^https?:/, '');

/**
 * Whether the page that stands at an address may learn the session: our own pages, over a line that nobody reads
 * along. The local backend has no other line than http. What people uploaded is never a page of ours.
 */
export function mayKnowSession(address: string): boolean {
  if (!OWN_PAGES.some(start => address.startsWith(start))) return false;
  const place = withoutLine(address);
  const backend = withoutLine(LEAN.serverURL);
  if (place.startsWith(backend) && /^\/+files\//.test(place.slice(backend.length))) return false;
  return address.startsWith('https:') || address.startsWith(`${LEAN.serverURL}/`);
}
