import {Container, type ContainerSpec, type GivenBy, type Shows} from '@/packages/common/Container';
import type {CommonParams} from '@/packages/common/contract';
import * as ContentActions from '../actions';
import {getRecommendDatas} from '../model/lists/contentList/selectors';
import {getRecParams, type RecommendListType} from '../model/lists/keys/recommendationKeys';
import {type OfGroup, viewerProps} from './ofGroup';

export interface RecommendListProps extends OfGroup {
  type: RecommendListType;
  sortIndex?: string;
}

type Fetched = Parameters<typeof ContentActions.fetchRecommendDatas>[0];

const recommendList = {
  props: (state, own) => ({datas: getRecommendDatas(state, getRecParams(own, {})), ...viewerProps(state, own)}),
  injectedProps: 'none',
  injectedActions: 'none',
  actions: ContentActions,
  methods: (dispatch, own) => ({
    fetchDatas: (params: CommonParams = {}) =>
      dispatch(ContentActions.fetchRecommendDatas(getRecParams(own(), params) as Fetched)),
  }),
} satisfies ContainerSpec<RecommendListProps>;
export type RecommendListGiven = GivenBy<typeof recommendList>;

/** What a group recommends. */
export const RecommendListContainer = <View,>(own: RecommendListProps & Shows<View, typeof recommendList>) => (
  <Container spec={recommendList} {...own} />
);
