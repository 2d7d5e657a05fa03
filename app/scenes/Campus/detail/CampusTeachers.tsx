import {CampusTeacher} from '@/app/cells/people/CampusTeacher';
import {UserInfo} from '@/packages/user/records/UserInfo';
import {CampusSection} from './CampusSection';
import type {campusTeacher} from './campusSections';

interface CampusTeachersProps {
  rankData: typeof campusTeacher;
  data?: readonly {teacher?: any; intro?: string}[];
}

/** The teachers whom a school recommends. */
export const CampusTeachers = ({rankData, data = []}: CampusTeachersProps) => (
  <CampusSection rankData={rankData} count={data.length}>
    {data.map((row, index) => (
      <CampusTeacher
        key={index}
        group={row}
        teacher={UserInfo.parseAsPureObject(row.teacher ?? {})}
        passedProps={{index, isLastRow: index === data.length - 1, from: rankData.from}}
      />
    ))}
  </CampusSection>
);
