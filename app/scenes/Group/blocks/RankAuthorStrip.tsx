import type {Ref} from 'react';
import PubUserRankingCell from '@/app/cells/people/PubUserRankingCell';
import type {GroupUserPubCountListGiven} from '@/packages/content/containers/GroupUserPubCountListContainer';
import {RankStrip, type RankStripHandle} from './RankStrip';

interface RankAuthorStripProps extends GroupUserPubCountListGiven {
  comeFrom?: string;
  ref?: Ref<RankStripHandle>;
}

/** Who published most in a group. */
export const RankAuthorStrip = ({datas, fetchDatas, comeFrom, ref}: RankAuthorStripProps) => (
  <RankStrip
    ref={ref}
    datas={datas}
    fetchDatas={fetchDatas}
    params={{limit: 10}}
    renderRow={row => <PubUserRankingCell key={row.userInfo.id} {...row} comeFrom={comeFrom} />}
  />
);
