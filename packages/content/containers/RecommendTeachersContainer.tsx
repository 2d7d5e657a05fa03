import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import type {ActionParams} from '@/packages/common/params';
import {fetchRecommendTeachers} from '../actions/schoolPages';
import {getGroupRecommendTeacherCount, getGroupRecommendTeachers} from '../model/group/selectors/members';
import {getPassPropValue} from '../model/utils/contentUtils';

export interface RecommendTeachersProps {
  groupId?: string;
}

const groupOf = (own: RecommendTeachersProps): string => getPassPropValue(own, 'groupId') ?? '';

const recommendTeachers = {
  props: (state, own) => ({
    totalCnt: getGroupRecommendTeacherCount(state, groupOf(own)),
    datas: getGroupRecommendTeachers(state, groupOf(own)),
  }),
  injectedProps: 'none',
  injectedActions: 'none',
  methods: (dispatch, own) => ({
    fetchDatas: (params?: ActionParams) => dispatch(fetchRecommendTeachers({groupId: groupOf(own()), ...params})),
  }),
} satisfies ContainerSpec<RecommendTeachersProps>;

export const RecommendTeachersContainer = <View,>(
  own: RecommendTeachersProps & ContainerProps<View, typeof recommendTeachers>,
) => <Container spec={recommendTeachers} {...own} />;
