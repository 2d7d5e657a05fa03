/** True in every browser on an iPhone, since they all use Safari's engine. Outside browsers, `vendor` is undefined. */
export const isSafari = !!globalThis.navigator?.vendor?.startsWith('Apple');
