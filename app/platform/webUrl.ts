import {LEAN} from '@/app/environment';

/** Whether a web view may open the address. Other schemes could run a script or read a file there. */
export const isWebUrl = (address: string) => /^https?:\/\//i.test(address);

const SERVER = `${LEAN.serverURL}/`;

/**
 * The address to load: https in place of http, which phones refuse. Only the backend's own server may use http. Saved
 * texts keep the original address.
 */
export const secureUrl = (address: string) =>
  address.startsWith(SERVER) ? address : address.replace(/^http:/i, 'https:');

const ALL_SAFE = '<meta http-equiv="Content-Security-Policy" content="upgrade-insecure-requests">';

/** Makes one of our pages load its pictures over https. The addresses in its text stay the same. */
export const securePage = (html: string) =>
  SERVER.startsWith('https:') ? html.replace('<head>', `<head>${ALL_SAFE}`) : html;
