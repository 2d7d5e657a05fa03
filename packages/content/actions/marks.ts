import {action} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {fieldsOf} from '@/packages/common/fields';
import * as api from '../api/marks';
import {StatusMetadataProps} from '../model/records/feed/Status';
import {getFeedMarkups} from '../model/utils/configSelectors';

/** Scores or marks an article in a group; its list is named, so that it moves there to those of the same mark. */
export const updateSocialStatusMetadata = asyncAction(
  'updateSocialStatusMetadata',
  {tells: 'callbacks', log: '更新Metadata属性失败：'},
  async ({dispatch, getState, params}: Work<ParamsOf<'wexaUpdateSocialStatusMetadata'>>) => {
    const {statusId, markup, customMarkup} = params;
    await api.updateSocialStatusMetadata(params);
    const isMarked = markup || customMarkup?.length;
    const marked = {feedMarkups: getFeedMarkups(getState()), ...params};
    dispatch(
      changed(
        action('UPDATE_SOCIAL_STATUS_METADATA', {statusId, props: fieldsOf(params, StatusMetadataProps)}),
        ...(isMarked ? [action('UPDATE_GROUP_FEED_MARKUP', marked)] : []),
      ),
    );
  },
);
