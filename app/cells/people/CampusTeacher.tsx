import {memo} from 'react';
import {collapseEmptyLines} from '@/app/services/CommonUtils';
import type {Author} from '../parts/AuthorView';
import {PersonRow, profileOpener} from './PersonRow';
import type {CardPassedProps} from './UserCard';

interface CampusTeacherProps {
  group?: {intro?: string};
  teacher?: Author;
  passedProps?: CardPassedProps;
}

/** A teacher whom his school recommends. */
export const CampusTeacher = memo(({group, teacher = {}, passedProps}: CampusTeacherProps) => (
  <PersonRow
    user={teacher}
    size={60}
    line={collapseEmptyLines(group?.intro)}
    lineCount={0}
    onPress={profileOpener(teacher.id, passedProps?.from, {userInfo: teacher})}
    divider={passedProps?.isLastRow ? 'none' : 'full'}
  />
));
export default CampusTeacher;
