import {memo} from 'react';
import {open} from '@/app/router';
import {atLeastZero, GroupRow, type GroupRowFields} from './GroupRow';

const CampusCell = memo(({config, ...school}: GroupRowFields) => {
  const {id: groupId, name: campusName, articleCnt, memberCnt} = school;
  return (
    <GroupRow
      group={school}
      hasNoDesc
      counts={`${atLeastZero(articleCnt)}篇作品 • ${atLeastZero(memberCnt)}位校友`}
      onPress={() => open('CAMPUS_HOME', {groupId, campusName})}
    />
  );
});
export default CampusCell;
