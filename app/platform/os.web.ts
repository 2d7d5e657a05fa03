// The browser counts as a new Android; "?os=ios" in the address shows the other side, "?version=19" an old system.
const asked = typeof location === 'undefined' ? '' : location.search;

export const osName: 'android' | 'ios' = /[?&]os=ios\b/.test(asked) ? 'ios' : 'android';
export const isBrowser = true;
export const osVersion = /[?&]version=([\d.]+)/.exec(asked)?.[1] ?? '99';
