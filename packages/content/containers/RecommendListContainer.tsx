import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import type {CommonParams} from '@/packages/common/contract';
import * as ContentActions from '../actions';
import {getRecommendDatas} from '../model/lists/contentList/selectors';
import {getRecParams, type RecommendListType} from '../model/lists/keys/recommendationKeys';
import {type GroupContextProps, viewerProps} from './viewerProps';

export interface RecommendListProps extends GroupContextProps {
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

/** Provides the articles that a group recommends. */
export const RecommendListContainer = <View,>(own: RecommendListProps & ContainerProps<View, typeof recommendList>) => (
  <Container spec={recommendList} {...own} />
);
