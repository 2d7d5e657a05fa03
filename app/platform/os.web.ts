// The browser counts as Android; "?os=ios" in the address shows the other side.
const asked = typeof location === 'undefined' ? '' : location.search;

export const osName: 'android' | 'ios' = /[?&]os=ios\b/.test(asked) ? 'ios' : 'android';
export const isBrowser = true;
