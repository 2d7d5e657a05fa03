import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import type {Education} from '@/packages/common/contract/education';
import {
  array,
  flag,
  number,
  object,
  optional,
  parseRequired,
  text,
  textOrEmpty,
  timeOrEmpty,
} from '@/packages/common/schemas';
import {serviceProvider} from '../serviceProvider';
import {groupSummary} from './social';

type EducationParams = ParamsOf<'wexaAddEducationRecord'>;

const education = object<Education>({
  objectId: textOrEmpty,
  schoolName: textOrEmpty,
  schoolCode: textOrEmpty,
  period: textOrEmpty,
  classNo: text,
  beginTime: optional(array(number)),
  endTime: optional(array(number)),
  isDefault: flag,
  createdAt: timeOrEmpty,
});

export async function fetchUserEducationRecord({userId}: {userId: string}) {
  const {data} = await runCloudFunc('wexaFetchUserEducationHistoryList', {userId});
  return {data: parseRequired(array(education), data)};
}
fetchUserEducationRecord.cloudFuncName = 'wexaFetchUserEducationHistoryList';

export async function setDefaultSchool({schoolCode, educationId, userId}: ParamsOf<'wexaSetDefaultSchool'>) {
  const {data} = await runCloudFunc('wexaSetDefaultSchool', {schoolCode, educationId, userId});
  return {data: serviceProvider.parseUserDetailPureObject(data)};
}

export const deleteEducationRecord = ({educationId, userId}: ParamsOf<'wexaDeleteEducationRecord'>) =>
  runCloudFunc('wexaDeleteEducationRecord', {educationId, userId});

async function saveRecord(params: EducationParams) {
  const {userId, schoolCode, schoolName, classNo, beginTime, endTime, period, educationId} = params;
  const {detail, data, groupInfo} = await runCloudFunc('wexaAddEducationRecord', {
    userId,
    schoolCode,
    schoolName,
    classNo,
    beginTime,
    endTime,
    period,
    ...(educationId && {educationId}),
  });
  return {
    data: parseRequired(education, data),
    groupInfo: groupSummary.read(groupInfo),
    ...(detail && {detail: serviceProvider.parseUserDetailImmutable(detail)}),
  };
}

export const addEducationRecord = ({educationId: _other, ...params}: EducationParams) => saveRecord(params);
export const updateEducationRecord = saveRecord;
