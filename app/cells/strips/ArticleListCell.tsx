import {memo} from 'react';
import type {CellProps} from '@/app/components/lists/cell';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {ArticleListIcon} from '@/app/img';
import {secureUrl} from '@/app/platform/webUrl';
import {open} from '@/app/router';
import {smallImage} from '@/app/services/imageAddresses';
import {ContentFlowContainer} from '@/packages/content/containers/ContentFlowContainer';
import {FeedListContainer} from '@/packages/content/containers/FeedListContainer';
import type {GroupRowFields} from '../groups/GroupRow';
import {RankArticleListSection} from './RankArticleListSection';

interface ArticleListProps extends Partial<CellProps> {
  type?: string;
  rule?: string;
  title?: string;
  itemCnt?: number;
  group?: GroupRowFields;
}

/** A few articles of a ranking, or the latest ones of a column, under a title. */
export const ArticleListCell = memo(function ArticleListCell({type, config, group = {}, ...row}: ArticleListProps) {
  const analPayload = config?.analPayload;
  if (type === 'RANK_ARTICLE') {
    const {rule, title, itemCnt} = row;
    return (
      <FeedListContainer
        component={RankArticleListSection}
        dataType="rankFeed"
        rule={rule}
        title={title}
        analPayload={analPayload}
        limit={itemCnt}
        titleIcon={ArticleListIcon}
      />
    );
  }
  if (type !== 'SPECIAL_COLUMN_ARTICLE') return null;
  const {id: objectId, name, coverImage} = group;
  const ofColumn = (subSource: string) => ({source: 'follow', subSource, objectId});
  return (
    <ContentFlowContainer
      component={RankArticleListSection}
      type="GROUP_LAST_UPDATED_FEED"
      groupId={objectId}
      title={name}
      titleIcon={coverImage ? {uri: secureUrl(smallImage(coverImage, 36, 36))} : undefined}
      limit={3}
      moreText="进入专栏"
      enterAnalPayload={{event: '关注主页-浏览专栏', code: '50102'}}
      onMoreArrowClicked={() =>
        open('GROUP_DETAIL_VIEW', {
          groupId: objectId,
          groupType: SPECIAL_COLUMN,
          from: calcuStatFromParam('column', ofColumn('')),
        })
      }
      from={ofColumn('column')}
      analPayload={analPayload}
    />
  );
});
export default ArticleListCell;
