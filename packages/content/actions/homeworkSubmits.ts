import {action} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {ERROR_CODES} from '@/packages/common/contract/refusals';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/contributions';
import {corpusInfoById} from '../model/corpus/selectors';
import {feedById, statusById} from '../model/feed/selectors';
import {getGroupById} from '../model/group/selectors';
import {addContributionTags, contributionTag} from './contributionTags';
import {successResult} from './support';

export const submitHomeworkToClassSite = asyncAction(
  'submitHomeworkToClassSite',
  {reportsBy: 'callbacks'},
  async ({dispatch, getState, params}: ActionContext<ParamsOf<'wexaSubmitHomeworkToClassSite'>>) => {
    const {feedId, groupId} = params;
    const {status} = await api.submitHomeworkToClassSite(params);
    const state = getState();
    const {privacy, pubTime, homeworkOwners} = feedById(state, feedId);
    const attrs = {
      homeworkOwners: [...new Set([...homeworkOwners, groupId])],
      subCategory: 'homework',
      pubTime: privacy ? new Date().toISOString() : pubTime,
    };
    const place = {userId: activeUserId(state)!, groupId, statusId: status.id!, feedId};
    dispatch(
      withCacheClear(
        action('ADD_STATUSLIST_DATAS', {datas: [{status}]}),
        ...addContributionTags(state, feedId, contributionTag('classSite', groupId, getGroupById(state, groupId).name)),
        action('UPDATE_FEED_ATTRS_SUCCESS', {feedId, attrs}),
        ...(privacy ? [action('REMOVE_HOMEWORK_SEARCH_FEED', {feedId, dataType: 'privacyFeed'})] : []),
        action('ADD_USER_GROUP_HOMEWORK_FEED', {...place, dataType: 'homeworkFeed'}),
      ),
    );
    return successResult();
  },
);

/** Removes a corpus (a set of homework) that no longer exists from the list of its class. */
function dropGoneCorpus(error: any, {dispatch, params}: ActionContext<ParamsOf<'wexaSubmitHomeworkToCorpus'>>): false {
  const {groupId: parent, corpus} = params;
  if (error?.code === ERROR_CODES.corpusGone) {
    dispatch(action('RM_CORPUS_IDS_BY_PARENT', {parent, corpusIds: [corpus.corpusId]}));
  }
  return false;
}

/** Adds homework to a corpus. Several calls may run at once, so the counts are read after the response. */
export const submitHomeworkToCorpus = asyncAction(
  'submitHomeworkToCorpus',
  {reportsBy: 'callbacks', onError: dropGoneCorpus},
  async ({dispatch, getState, params}: ActionContext<ParamsOf<'wexaSubmitHomeworkToCorpus'>>) => {
    const {feedId, groupId, corpus} = params;
    const {status} = await api.submitHomeworkToCorpus(params);
    const state = getState();
    const userId = activeUserId(state)!;
    const {id, name, articleCnt, contributors, contributorCnt} = corpusInfoById(state, corpus.corpusId);
    const isNewContributor = !contributors.some(writer => writer.userId === userId);
    // if the article was handed in before, the response holds its existing status
    const wasSubmitted = Boolean(statusById(state, status.id!).id);
    const counted = {
      id,
      articleCnt: articleCnt + (wasSubmitted ? 0 : 1),
      contributorCnt: contributorCnt + (isNewContributor ? 1 : 0),
      contributors: isNewContributor ? [...contributors, {userId}] : contributors,
    };
    dispatch(
      withCacheClear(
        ...(id ? [action('UPDATE_CORPUS_INFO', {corpusInfo: counted})] : []),
        action('ADD_STATUSLIST_DATAS', {datas: [{status}]}),
        ...addContributionTags(
          state,
          feedId,
          contributionTag('corpus:homework', `${corpus.corpusId}:${groupId}`, name),
        ),
      ),
    );
    return successResult();
  },
);
