import {pageOf} from '../paging';
import {dailyIssue, dailyIssueSummary, publishedIssues, requireIssue} from '../writing/dailies';
import type {Handlers} from './handlers';

export const dailyFunctions = {
  wexaFetchDailyReportByTime({fetchType, year, month, ...paging}, context) {
    const issues = publishedIssues(context.db);
    if (fetchType !== 'basic') return {data: pageOf(issues, paging).map(issue => dailyIssue(context, issue))};
    const monthPrefix = `${year}-${String(month).padStart(2, '0')}-`;
    return {data: issues.filter(({day}) => day.startsWith(monthPrefix)).map(dailyIssueSummary)};
  },

  wexaFetchDailyReportDetail: ({reportId}, context) => ({
    dailyReport: dailyIssue(context, requireIssue(context.db, reportId)),
  }),
} satisfies Handlers;
