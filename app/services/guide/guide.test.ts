import {combineReducers, type Reducer} from 'redux';
import type {Thunk} from '@/packages/common/actions';
import * as actions from './guideActions';
import {guideReducer} from './guideReducer';
import * as selectors from './guideSelectors';

const reduce = combineReducers({guide: guideReducer as Reducer, user: () => ({activeUser: 'u1'})}) as any;

function start(saved?: string) {
  let state = reduce(undefined, {type: 'REHYDRATE', payload: saved && {guide: JSON.parse(saved)}});
  const dispatch = (made: any) => {
    state = reduce(state, made);
  };
  return {
    state: () => state,
    run: (thunk: Thunk) => thunk(dispatch as any, () => state),
    restart: () => start(JSON.stringify(state.guide)),
  };
}

const guides: [keyof typeof actions, keyof typeof selectors][] = [
  ['hideGuide', 'isGuideShowed'],
  ['hideColumnGuide', 'isColumnGuideShowed'],
  ['hideClassGuide', 'isClassGuideShowed'],
  ['hideClassInviteGuide', 'isShowClassInviteGuide'],
  ['hidePlateArticleGuide', 'isPlateArticleGuideShowed'],
  ['hideColumnArticleGuide', 'isColumnArticleGuideShowed'],
  ['hideColumnMemberGuide', 'isColumnMemberGuideShowed'],
  ['hidePlateRecommondGroupGuide', 'isPlateRecommondGroupGuideShowed'],
  ['hideColumnRecommondArtGuide', 'isColumnRecommondArtGuideShowed'],
  ['hidePlateRecommondArtGuide', 'isPlateRecommondArtGuideShowed'],
  ['hideActivityGuide', 'isActivityGuideShowed'],
  ['setHideIntegralGuide', 'isIntegralShowed'],
  ['setHidePublishTagGuide', 'isPublishTagShowed'],
  ['setHideCreateCorpusGuide', 'isCreateCorpusShowed'],
  ['setHideCorpusListGuide', 'isCorpusListShowed'],
  ['setHideDailyPreviewGuide', 'isPreviewDailyShowed'],
  ['hideFeedDetailAtGuide', 'isFeedDetailAtGuideShowed'],
  ['hideFeedDetailForwardGuide', 'isFeedDetailForwardGuideShowed'],
  ['hideTimelineDetailAtGuide', 'isTimelineDetailAtGuideShowed'],
  ['hideTimelineForwardGuide', 'isTimelineForwardGuideShowed'],
  ['hideTimelineCommunityGuide', 'isTimelineCommunityGuideShowed'],
  ['hideForwardEditAtGuide', 'isForwardEditAtGuideShowed'],
  ['hideFeedReviewAtGuide', 'isFeedReviewAtGuideShowed'],
  ['hideDynamicMessageGuideGuide', 'isDynamicMessageGuideShowed'],
  ['hideActivityDetailAtGuide', 'isActivityDetailAtGuideShowed'],
  ['hideClassSiteWorkGuideGuide', 'isClassSiteWorkShowed'],
  ['hideDynamicLetterGuide', 'isDynamicLetterShowed'],
  ['hideRewardGuide', 'isRewardGuideShowed'],
  ['hideRewardRecordGuide', 'isRewardRecordGuideShowed'],
];

const creators: Record<string, any> = {...actions};
const readers: Record<string, any> = {...selectors};

test('each guide is marked as shown separately, also after a restart', async () => {
  for (const [hide] of guides) {
    const app = start();
    const before = guides.map(([, read]) => readers[read](app.state()));
    await app.run(creators[hide]());
    const {state} = app.restart();
    const changed = guides.filter(([, read], index) => readers[read](state()) !== before[index]);
    expect(changed.map(([name]) => name)).toEqual([hide]);
  }
});

test('the flag of the class invitation is inverted, and the activity guide can be shown again', async () => {
  const app = start();
  expect(selectors.isShowClassInviteGuide(app.state())).toBe(true);
  expect(selectors.isShowClassInviteGuide({} as any)).toBe(true);
  await app.run(actions.hideClassInviteGuide());
  expect(selectors.isShowClassInviteGuide(app.state())).toBe(false);
  await app.run(actions.hideActivityGuide());
  await app.run(actions.setHideActivityGuide(true));
  expect(selectors.isActivityGuideShowed(app.state())).toBe(false);
});

test('a restart counts as one more opening of the app, and the user no longer counts as just registered', async () => {
  const onSuccess = jest.fn();
  const app = start();
  await app.run(actions.hideAppScore({isShowed: false, delayFromTime: 0, openCount: 11, clickCount: 3, onSuccess}));
  for (const userId of ['u1', 'u2', 'u1']) await app.run(actions.hideApplyCertificationSuccessGuide({userId}));
  await app.run(actions.setIsJustRegister(true));
  await app.run(actions.setJoinViaInviteCodeResult({result: {code: 200}}));
  expect(onSuccess).toHaveBeenCalledTimes(1);
  expect(selectors.getIsRegister(app.state())).toBe(true);
  expect(selectors.getJoinViaInviteCodeResult(app.state())).toEqual({code: 200});

  const {state} = app.restart();
  expect(selectors.getAppScore(state())).toEqual({isShowed: false, delayFromTime: 0, openCount: 12, clickCount: 3});
  expect(selectors.isApplyCertificationSuccessGuideShowed(state())).toEqual(['u2', 'u1']);
  expect(selectors.getIsRegister(state())).toBe(false);
  expect(selectors.getJoinViaInviteCodeResult(state())).toBeUndefined();
});
