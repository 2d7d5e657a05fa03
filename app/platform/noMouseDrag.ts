import {isBrowser} from './os';

/** Props for a scroll view that `enableMouseDrag` must leave alone. */
export const noMouseDrag: object = isBrowser ? {dataSet: {undragged: true}} : {};
