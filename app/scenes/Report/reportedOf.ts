import type {Reported} from './scenes';

/** Picks the props that the two pages of a report pass to each other. */
export const reportedOf = ({title, statusId, ratoutType, feedId, feedTitle, feedOwnerId}: Reported): Reported => ({
  title,
  statusId,
  ratoutType,
  feedId,
  feedTitle,
  feedOwnerId,
});
