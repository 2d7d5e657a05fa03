import type {Ref} from 'react';
import PubUserRankingCell from '@/app/cells/people/PubUserRankingCell';
import type {GroupUserPubCountListProvidedProps} from '@/packages/content/containers/GroupUserPubCountListContainer';
import {RankStrip, type RankStripHandle} from './RankStrip';

interface RankAuthorStripProps extends GroupUserPubCountListProvidedProps {
  comeFrom?: string;
  ref?: Ref<RankStripHandle>;
}

/** The authors with the most articles in a group. */
export const RankAuthorStrip = ({datas, fetchDatas, comeFrom, ref}: RankAuthorStripProps) => (
  <RankStrip
    ref={ref}
    datas={datas}
    fetchDatas={fetchDatas}
    params={{limit: 10}}
    renderRow={row => <PubUserRankingCell key={row.userInfo.id} {...row} comeFrom={comeFrom} />}
  />
);
