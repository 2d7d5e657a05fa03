import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import type {CommonParams} from '@/packages/common/contract';
import {memoized} from '@/packages/common/memoized';
import type {RootState} from '@/packages/common/state';
import * as ContentActions from '../actions';
import type {ListRow} from '../model/actionTypes/lists';
import {getContentFlowDatas, getStickDatas} from '../model/lists/contentList/selectors';
import {type ContentFlowType, getContentFlowParams} from '../model/lists/keys/contentFlowKeys';
import {type GroupContextProps, viewerProps} from './viewerProps';

export interface ContentFlowProps extends GroupContextProps {
  type: ContentFlowType;
  category?: string;
  tagName?: string;
  abstUser?: string;
  sortIndex?: string;
  platform?: string;
  /**
   * Puts the pinned articles at the top of `datas`. For the website ("web"), or without a `platform`, they are always
   * separate, in `stickDatas`.
   */
  needMergeStickDatas?: boolean;
}

type Flow = ReturnType<typeof getContentFlowParams>;

/** The pinned articles, followed by all others. */
const mergedDatas = memoized((state, flow: Flow): readonly ListRow[] => {
  const pinned = [...getStickDatas(state, flow)].map(row => ({...row, isSticked: true}));
  const pinnedIds = new Set(pinned.map(({feedId}) => feedId));
  return [...pinned, ...[...getContentFlowDatas(state, flow)].filter(({feedId}) => !pinnedIds.has(feedId))];
});

function listProps(state: RootState, own: ContentFlowProps) {
  const flow = getContentFlowParams(own, {});
  if (own.needMergeStickDatas && own.platform && own.platform !== 'web') return {datas: mergedDatas(state, flow)};
  return {stickDatas: getStickDatas(state, flow), datas: getContentFlowDatas(state, flow)};
}

type Fetched = Parameters<typeof ContentActions.fetchContentFlowDatas>[0];

const contentFlow = {
  props: (state, own) => ({...listProps(state, own), ...viewerProps(state, own)}),
  injectedProps: 'none',
  injectedActions: 'none',
  actions: ContentActions,
  methods: (dispatch, own) => ({
    fetchDatas: (params: CommonParams = {}) =>
      dispatch(ContentActions.fetchContentFlowDatas(getContentFlowParams(own(), params) as Fetched)),
  }),
} satisfies ContainerSpec<ContentFlowProps>;

/** Provides the latest articles: all, or those of a column, a tag or a group. */
export const ContentFlowContainer = <View,>(own: ContentFlowProps & ContainerProps<View, typeof contentFlow>) => (
  <Container spec={contentFlow} {...own} />
);
