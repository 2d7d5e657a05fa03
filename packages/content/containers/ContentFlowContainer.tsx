import {Container, type ContainerSpec, type GivenBy, type Shows} from '@/packages/common/Container';
import type {CommonParams} from '@/packages/common/contract';
import {memoized} from '@/packages/common/memoized';
import type {RootState} from '@/packages/common/state';
import * as ContentActions from '../actions';
import type {ListRow} from '../model/actionTypes/lists';
import {getContentFlowDatas, getStickDatas} from '../model/lists/contentList/selectors';
import {type ContentFlowType, getContentFlowParams} from '../model/lists/keys/contentFlowKeys';
import {type OfGroup, viewerProps} from './ofGroup';

export interface ContentFlowProps extends OfGroup {
  type: ContentFlowType;
  category?: string;
  tagName?: string;
  abstUser?: string;
  sortIndex?: string;
  platform?: string;
  /** Puts what is stuck on top of the list; in the browser it stands apart. */
  needMergeStickDatas?: boolean;
}

type Flow = ReturnType<typeof getContentFlowParams>;

/** What is stuck to the top, then all the others. */
const mergedDatas = memoized((state, flow: Flow): readonly ListRow[] => {
  const stuck = [...getStickDatas(state, flow)].map(row => ({...row, isSticked: true}));
  const held = new Set(stuck.map(({feedId}) => feedId));
  return [...stuck, ...[...getContentFlowDatas(state, flow)].filter(({feedId}) => !held.has(feedId))];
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
export type ContentFlowGiven = GivenBy<typeof contentFlow>;

/** The latest articles, of everybody, of a column, of a tag or of a group. */
export const ContentFlowContainer = <View,>(own: ContentFlowProps & Shows<View, typeof contentFlow>) => (
  <Container spec={contentFlow} {...own} />
);
