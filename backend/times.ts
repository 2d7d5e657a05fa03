const HOUR = 3600000;
const DAY = 24 * HOUR;
const BEIJING = 8 * HOUR;

/** The calendar day in China, as "2026-03-01". */
export const dayOf = (time: string | number) => new Date(new Date(time).getTime() + BEIJING).toISOString().slice(0, 10);

/** The calendar month in China, as "2026-03". */
export const monthOf = (time: string | number) => dayOf(time).slice(0, 7);

export const today = () => dayOf(Date.now());

export const daysAgo = (days: number) => new Date(Date.now() - days * DAY).toISOString();
