import {useEffect, useState} from 'react';
import type {Attribution} from '@/app/constants/attribution';
import {fetchCampusAchvData, fetchCampusRankData, fetchOrBypassCache} from '@/app/services/AchvDataApi';
import {getStore} from '@/app/services/currentStore';
import {LocalStorage} from '@/app/services/LocalStorage';
import {parseRequired} from '@/packages/common/schemas';
import {localAddGroupInfo} from '@/packages/content/actions/groupMaking';
import {getGroupById} from '@/packages/content/model/group/selectors/groups';
import {achvDataSchema, type CampusData, campusDataSchema, rankDataSchema} from './campusData';

interface CampusPage {
  groupId: string;
  from?: Attribution | string;
  /** Called with the most active members, once the ranking is loaded. */
  onMembers: (userIds: string[]) => void;
}

/** Loads a school's figures and rankings. Until the responses arrive, `pageData` is what the device has cached. */
export function useCampusData({groupId, from, onMembers}: CampusPage) {
  const [pageData, setPageData] = useState<CampusData>({});
  const [hasFailed, setFailed] = useState(false);
  const [key] = useState(`CAMPUS_HOME:${groupId}`);

  useEffect(() => {
    LocalStorage.getObjData({
      key,
      callback(_error, cached) {
        setPageData(fresh => ({...campusDataSchema.read(cached), ...fresh}));
        const groupInfo = cached?.achvData?.schoolInfo;
        const {dispatch, getState} = getStore();
        // the `group` slice is saved later than `cached`, and may not contain this school
        if (groupInfo && !getGroupById(getState(), groupId).abstUser) dispatch(localAddGroupInfo({groupInfo}));
      },
    });
  }, [key, groupId]);

  function addData(part: {[name in keyof CampusData]: object}) {
    LocalStorage.mergeObjData({key, value: part});
    setPageData(held => ({...held, ...campusDataSchema.read(part)}));
  }

  async function load() {
    const answer = await fetchOrBypassCache(fetchCampusAchvData, {groupId, from});
    const achv = parseRequired(achvDataSchema, answer);
    // not `achv`, which lacks most fields of the school: the next visit may need them for the `group` slice
    addData({achvData: answer});
    const asked = {groupId, from, schoolCode: achv.schoolInfo?.schoolCode};
    const rank = parseRequired(rankDataSchema, await fetchOrBypassCache(fetchCampusRankData, asked));
    addData({rankData: rank});
    const userIds = rank.activeMembs.rankList.flatMap(({userId}) => userId ?? []);
    if (userIds.length) onMembers(userIds);
  }

  /** Never rejects: a failure sets `hasFailed`. */
  async function rankFetchDatas() {
    setFailed(false);
    await load().catch(() => setFailed(true));
  }
  return {pageData, hasFailed, rankFetchDatas};
}
