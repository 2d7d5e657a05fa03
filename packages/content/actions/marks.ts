import {action} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {fieldsOf} from '@/packages/common/fields';
import * as api from '../api/marks';
import {StatusMetadataProps} from '../model/records/feed/Status';
import {getFeedMarkups} from '../model/utils/configSelectors';

/**
 * Scores or marks an article in a group. The parameters also name the list that shows the article, so that it can move
 * to the list of its new mark.
 */
export const updateSocialStatusMetadata = asyncAction(
  'updateSocialStatusMetadata',
  {reportsBy: 'callbacks', log: '更新Metadata属性失败：'},
  async ({dispatch, getState, params}: ActionContext<ParamsOf<'wexaUpdateSocialStatusMetadata'>>) => {
    const {statusId, markup, customMarkup} = params;
    await api.updateSocialStatusMetadata(params);
    const isMarked = markup || customMarkup?.length;
    const marked = {feedMarkups: getFeedMarkups(getState()), ...params};
    dispatch(
      withCacheClear(
        action('UPDATE_SOCIAL_STATUS_METADATA', {statusId, props: fieldsOf(params, StatusMetadataProps)}),
        ...(isMarked ? [action('UPDATE_GROUP_FEED_MARKUP', marked)] : []),
      ),
    );
  },
);
