/** @jest-environment node */
import {idFromName} from '@/backend/ids';
import {feedId as feedOf} from '@/backend/seeds/articles';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {getFeedRatouts} from '../model/lists/feedList/selectors';
import {approveRatoutApply, fetchFeedRatout, getFeedLock, handleFeedLock, submitRatoutApply} from '.';
import {startContent} from './startContent.fixture';

const article = {feedId: feedOf('外婆的秤')};

test.each([
  {code: 403, message: '不行'},
  {code: -1, message: '断网了'},
])('filing a report, handling it and locking an article fail with %p and then succeed', async error => {
  const {backend, store} = await startContent('裴远山');
  const run = (action: any, params: object) => outcome(bindActionCreator(action, store.dispatch), params);
  const report = {...article, type: 'ad', typeLabel: '广告', reason: '', applyType: 'ratout'};
  const reports = async () => {
    await run(fetchFeedRatout, article);
    return getFeedRatouts(store.getState()).map(({approving}) => approving);
  };
  const locks = () => store.dispatch(getFeedLock(article));
  const refuse = (func: string) => backend.control.answer({func, error, times: 1});

  refuse('wexaSubmitRatoutApply');
  expect(await run(submitRatoutApply, report)).toMatchObject({ok: false});
  expect(await reports()).toEqual([]);
  expect(await run(submitRatoutApply, report)).toMatchObject({ok: true});
  expect(await reports()).toEqual([true]);

  const statusId = getFeedRatouts(store.getState())[0].metadataId;
  refuse('wexaApproveRatoutApply');
  expect(await run(approveRatoutApply, {statusId})).toMatchObject({ok: false});
  expect(getFeedRatouts(store.getState())).toMatchObject([{approving: true}]);
  expect(await run(approveRatoutApply, {statusId})).toMatchObject({ok: true});
  expect(getFeedRatouts(store.getState())).toMatchObject([{approving: false, approverName: '裴远山'}]);
  expect(await reports()).toEqual([false]);

  refuse('wexaHandleFeedLock');
  expect(await run(handleFeedLock, {...article, lockType: 'lock'})).toMatchObject({ok: false});
  expect(await locks()).toEqual({});
  expect(await run(handleFeedLock, {...article, lockType: 'lock'})).toMatchObject({ok: true});
  expect(await locks()).toEqual({[idFromName('裴远山')]: true});
});
