import type {ReportedContent} from './scenes';

/** Picks the props that the two pages of a report pass to each other. */
export const pickReportedProps = ({
  title,
  statusId,
  ratoutType,
  feedId,
  feedTitle,
  feedOwnerId,
}: ReportedContent): ReportedContent => ({
  title,
  statusId,
  ratoutType,
  feedId,
  feedTitle,
  feedOwnerId,
});
