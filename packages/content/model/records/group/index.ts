import {ActivityFeedRecord, ActivityInfo} from './ActivityInfo';
import {ContributeRd} from './ContributeRd';
import {Group} from './Group';
import {GroupMember} from './GroupMember';
import {GroupNotice} from './GroupNotice';
import {GroupState} from './GroupState';
import {SchoolInfo} from './SchoolInfo';
import {StarSchool} from './StarSchool';

export {
  ActivityFeedRecord,
  ActivityFeedRecordProps,
  ActivityInfo,
  ActivityInfoRecord,
  ActivityInfoRecordProps,
} from './ActivityInfo';
export {ContributeRd, ContributeRdRecord, ContributeRdRecordProps} from './ContributeRd';
export {Group, GroupRecord, GroupRecordProps} from './Group';
export {GroupMember, GroupMemberRecord, GroupMemberRecordProps} from './GroupMember';
export {GroupNotice, GroupNoticeRecord, GroupNoticeRecordProps} from './GroupNotice';
export {GroupState, GroupStateRecord, GroupStateRecordProps} from './GroupState';
export {SchoolInfo, SchoolInfoRecord, SchoolInfoRecordProps} from './SchoolInfo';
export {StarSchool, StarSchoolRecord, StarSchoolRecordProps} from './StarSchool';

export default [
  GroupState,
  Group,
  GroupMember,
  GroupNotice,
  ContributeRd,
  SchoolInfo,
  ActivityInfo,
  ActivityFeedRecord,
  StarSchool,
];
