import type {Reported} from './scenes';

/** What both pages hand to each other. */
export const reportedOf = ({title, statusId, ratoutType, feedId, feedTitle, feedOwnerId}: Reported): Reported => ({
  title,
  statusId,
  ratoutType,
  feedId,
  feedTitle,
  feedOwnerId,
});
