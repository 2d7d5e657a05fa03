import type {EmptyResponse, RawUserDetail} from './shapes';

type YearMonth = [number, number];

export interface Education {
  objectId: string;
  schoolName: string;
  schoolCode: string;
  /** Junior or senior high school. Can be missing for the school that the user chose at registration. */
  period?: '初中' | '高中';
  classNo?: string;
  /** This and `endTime` are missing for the school that the user chose at registration. */
  beginTime?: YearMonth;
  endTime?: YearMonth;
  isDefault: boolean;
  createdAt: string;
}

/** A group on a user's page of achievements. */
export interface GroupSummary {
  groupId: string;
  groupName: string;
  subType: 'interest' | 'plate' | 'campus' | 'classSite';
  coverImage: string;
  articCnt: number;
  memberCnt: number;
  /** The articles added today. */
  dailyArticCnt: number;
}

/** What a teacher submits to be certified. */
export interface TeacherIdentify {
  desc: string;
  imageList: string[];
}

type DefaultSchool = Pick<RawUserDetail, 'campus' | 'school' | 'schoolCode' | 'grade' | 'classNo'>;

/** The certification of teachers, and where users went to school. */
export interface EducationFunctions {
  wexaSubmitTeacherIdentifyInfo: {
    params: TeacherIdentify & {userId: string};
    answer: {detail: RawUserDetail; data: TeacherIdentify};
  };
  wexaFetchTeacherIdentifyInfo: {params: {userId: string}; answer: {data?: TeacherIdentify}};
  wexaFetchUserEducationHistoryList: {params: {userId: string}; answer: {data: Education[]}};
  wexaAddEducationRecord: {
    params: Pick<Education, 'schoolCode' | 'schoolName' | 'classNo'> &
      Required<Pick<Education, 'beginTime' | 'endTime' | 'period'>> & {
        userId: string;
        /** The record to change; without it, a new one is added. */
        educationId?: string;
      };
    answer: {data: Education; groupInfo?: GroupSummary; detail?: RawUserDetail};
  };
  wexaSetDefaultSchool: {
    params: {userId: string; educationId: string; schoolCode: string};
    answer: {data: DefaultSchool};
  };
  wexaDeleteEducationRecord: {params: {userId: string; educationId: string}; answer: EmptyResponse};
  wexaFetchGrades: {params: {}; answer: string[]};
}
