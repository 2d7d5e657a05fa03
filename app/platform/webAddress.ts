import {LEAN} from '@/app/environment';

/** Only these reach a web view: others run a script, or read a file, beside what the application tells the page. */
export const isWebAddress = (address: string) => /^https?:\/\//i.test(address);

const SERVER = `${LEAN.serverURL}/`;

/**
 * The address to ask for what is shown or opened: phones load nothing over plain http. Only the settings' own server may
 * have no other line. What is saved keeps the address that it has.
 */
export const safeAddress = (address: string) =>
  address.startsWith(SERVER) ? address : address.replace(/^http:/i, 'https:');

const ALL_SAFE = '<meta http-equiv="Content-Security-Policy" content="upgrade-insecure-requests">';

/** The same for the pictures of a page of ours, whose text keeps their addresses. */
export const safePage = (html: string) =>
  SERVER.startsWith('https:') ? html.replace('<head>', `<head>${ALL_SAFE}`) : html;
