import type {Reported} from './scenes';

/** Picks the props that the two pages of a report pass to each other. */
export const pickReported = ({title, statusId, ratoutType, feedId, feedTitle, feedOwnerId}: Reported): Reported => ({
  title,
  statusId,
  ratoutType,
  feedId,
  feedTitle,
  feedOwnerId,
});
