import {runCloudFunc} from '@/app/services/cloud';
import type {ParamsOf} from '@/packages/common/contract';

export const ReportApi = {
  getReportStatus: (params: ParamsOf<'wexaFetchRatoutDetail'>) => runCloudFunc('wexaFetchRatoutDetail', params),
  ApproveReport: (params: ParamsOf<'wexaApproveRatoutApply'>) => runCloudFunc('wexaApproveRatoutApply', params),
};
