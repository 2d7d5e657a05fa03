import {isBrowser} from './os';

/** For a scroll view that a held mouse leaves where it is. */
export const undragged: object = isBrowser ? {dataSet: {undragged: true}} : {};
