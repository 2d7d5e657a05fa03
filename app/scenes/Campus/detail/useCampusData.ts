import {useEffect, useState} from 'react';
import type {Attribution} from '@/app/constants/attribution';
import {fetchCampusAchvData, fetchCampusRankData, readSurely} from '@/app/services/AchvDataApi';
import {LocalStorage} from '@/app/services/LocalStorage';
import {need} from '@/packages/common/kinds';
import {achvData, type CampusData, campusData, rankData} from './campusData';

interface CampusPage {
  groupId: string;
  from?: Attribution | string;
  /** Gets those whom the ranking names. */
  onMembers: (userIds: string[]) => void;
}

/** What a school's page shows around the articles: the last answers, kept on the device, until new ones have come. */
export function useCampusData({groupId, from, onMembers}: CampusPage) {
  const [pageData, setPageData] = useState<CampusData>({});
  const [hasFailed, setFailed] = useState(false);
  const [key] = useState(`CAMPUS_HOME:${groupId}`);

  useEffect(() => {
    LocalStorage.getObjData({
      key,
      callback: (_error, kept) => setPageData(fresh => ({...campusData.read(kept), ...fresh})),
    });
  }, [key]);

  function take(part: CampusData) {
    LocalStorage.mergeObjData({key, value: part});
    setPageData(held => ({...held, ...part}));
  }

  async function load() {
    const achv = need(achvData, await readSurely(fetchCampusAchvData, {groupId, from}));
    take({achvData: achv});
    const asked = {groupId, from, schoolCode: achv.schoolInfo?.schoolCode};
    const rank = need(rankData, await readSurely(fetchCampusRankData, asked));
    take({rankData: rank});
    const userIds = rank.activeMembs.rankList.flatMap(({userId}) => userId ?? []);
    if (userIds.length) onMembers(userIds);
  }

  /** Never fails. */
  async function rankFetchDatas() {
    setFailed(false);
    await load().catch(() => setFailed(true));
  }
  return {pageData, hasFailed, rankFetchDatas};
}
