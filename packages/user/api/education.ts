import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import {serviceProvider} from '../serviceProvider';

type EducationParams = ParamsOf<'wexaAddEducationRecord'>;

export const fetchUserEducationRecord = ({userId}: {userId: string}) =>
  runCloudFunc('wexaFetchUserEducationHistoryList', {userId});
fetchUserEducationRecord.cloudFuncName = 'wexaFetchUserEducationHistoryList';

export const setDefaultSchool = ({schoolCode, educationId, userId}: ParamsOf<'wexaSetDefaultSchool'>) =>
  runCloudFunc('wexaSetDefaultSchool', {schoolCode, educationId, userId});

export const deleteEducationRecord = ({educationId, userId}: ParamsOf<'wexaDeleteEducationRecord'>) =>
  runCloudFunc('wexaDeleteEducationRecord', {educationId, userId});

async function saveRecord(params: EducationParams) {
  const {userId, schoolCode, schoolName, classNo, beginTime, endTime, period, educationId} = params;
  const {detail, ...answer} = await runCloudFunc('wexaAddEducationRecord', {
    ...{userId, schoolCode, schoolName, classNo, beginTime, endTime, period},
    ...(educationId && {educationId}),
  });
  return {...answer, ...(detail && {detail: serviceProvider.parseUserDetailImmutable(detail)})};
}

export const addEducationRecord = ({educationId: _other, ...params}: EducationParams) => saveRecord(params);
export const updateEducationRecord = saveRecord;
