import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {activeUserInfo} from '@/packages/user/selectors/session';
import {approveRatoutApply, fetchFeedRatout, submitRatoutApply} from '../actions';
import {getFeedRatouts} from '../model/lists/feedList/selectors';

/** The reasons for reporting an article, in the order in which the form shows them. */
const ratoutItems = {
  plagiarism: '文章抄袭或侵权',
  reprinted: '不规则转载',
  ad: '广告或者垃圾内容',
  nasty: '色情污秽内容',
  illegal: '违法法律法规',
  sensitive: '政治敏感内容',
  repeat: '文章重复',
  other: '其它',
} as const;

const feedRatout = {
  props: state => ({ratoutItems, ratouts: getFeedRatouts(state), currentUserId: activeUserInfo(state).id}),
  injectedProps: 'none',
  actions: {submitRatoutApply, approveRatoutApply, fetchFeedRatout},
} satisfies ContainerSpec;
export type FeedRatoutProvidedProps = ProvidedProps<typeof feedRatout>;

/** Provides the reports of an article, and the actions to make and approve them. */
export const FeedRatoutContainer = <View,>(own: ContainerProps<View, typeof feedRatout>) => (
  <Container spec={feedRatout} {...own} />
);
