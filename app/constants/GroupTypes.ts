/** The kinds of groups, as screens, lists and the backend name them. */
export const PLATE = 'plate';
export const CAMPUS = 'campus';
export const EVENT = 'event';
export const ACTIVITY = 'activity';
export const CLASS_SITE = 'classSite';
export const SPECIAL_COLUMN = 'interest';

export const isPlate = (kind?: string) => kind === PLATE;
export const isActivity = (kind?: string) => kind === ACTIVITY || kind === EVENT;
