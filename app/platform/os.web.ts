// A browser counts as a new Android. "?os=ios" in the address selects iOS, "?version=19" an old version.
const asked = typeof location === 'undefined' ? '' : location.search;

export const osName: 'android' | 'ios' = /[?&]os=ios\b/.test(asked) ? 'ios' : 'android';
export const isBrowser = true;
export const osVersion = /[?&]version=([\d.]+)/.exec(asked)?.[1] ?? '99';
