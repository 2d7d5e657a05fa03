/** Milliseconds of a time as the backend or the device gives it; NaN when it is none. */
export const timeOf = (time: unknown): number => (time ? new Date(time as string | number | Date).getTime() : NaN);
