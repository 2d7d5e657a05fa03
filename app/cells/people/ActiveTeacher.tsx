import {memo} from 'react';
import type {UserSchool} from '@/app/constants/userTypes';
import {plain} from '@/packages/common/plain';
import {ActivityScore} from '../parts/ActivityScore';
import type {Author} from '../parts/AuthorView';
import {PersonRow, profileOpener} from './PersonRow';
import type {CardPassedProps} from './UserCard';

interface ActiveTeacherProps {
  user?: Author;
  detail?: UserSchool;
  rankValue?: number;
  passedProps?: CardPassedProps;
}

export const ActiveTeacher = memo(({rankValue, passedProps, ...given}: ActiveTeacherProps) => {
  const user = plain<Author>(given.user) ?? {};
  const detail = plain<UserSchool>(given.detail);
  return (
    <PersonRow
      user={user}
      line={detail?.school}
      right={<ActivityScore value={rankValue} />}
      customAnalPayload={{event: '发现-校园-点击活跃名师'}}
      onPress={profileOpener(user.id, passedProps?.from, {userInfo: user, userDetail: detail})}
      divider={passedProps?.isLastRow ? 'none' : 'indented'}
    />
  );
});
export default ActiveTeacher;
