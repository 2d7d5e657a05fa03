import {ArticleRanking} from '@/app/cells/article/ArticleRanking';
import {open} from '@/app/router';
import {plain} from '@/packages/common/plain';
import {Feed} from '@/packages/content/model/records/feed/Feed';
import {UserInfo} from '@/packages/user/records/UserInfo';
import {CampusSection} from './CampusSection';
import type {RankedArticle} from './campusData';
import {campusArticleRanks} from './campusSections';

interface CampusArticleRankingProps {
  rankData: (typeof campusArticleRanks)[keyof typeof campusArticleRanks];
  groupId: string;
  data?: readonly RankedArticle[];
  /** The school's own account. */
  abstUser?: string;
  /** Hides the counts in the rows. */
  hiddenStatus?: boolean;
}

export function CampusArticleRanking({rankData, groupId, data = [], ...props}: CampusArticleRankingProps) {
  const {abstUser, hiddenStatus} = props;
  const {type, rule, title} = rankData;
  const from = {source: 'schoolDetail', subSource: rule in campusArticleRanks ? rule : '', objectId: groupId};
  const openAll = () =>
    open('DATA_LIST', {
      groupId,
      userId: abstUser,
      rankData: {key: type, type, periodName: '周榜', period: 'weekly', rule, title},
      showEssence: true,
      from,
    });
  return (
    <CampusSection rankData={rankData} count={data.length} moreEvent={openAll}>
      {data.map(({feed, creator, metadata = {}}, index) => (
        <ArticleRanking
          key={index}
          feed={plain(Feed.fromCloudFuncResult(feed ?? {}))}
          creator={UserInfo.parseAsPureObject(creator)}
          metadata={metadata}
          passedProps={{
            index,
            hiddenStatus,
            from,
            showEssence: true,
            showImageIndex: true,
            isLastRow: index === data.length - 1,
          }}
        />
      ))}
    </CampusSection>
  );
}
