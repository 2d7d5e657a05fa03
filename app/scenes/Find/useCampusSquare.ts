import {type RefObject, useEffect, useRef, useState} from 'react';
import type {RefreshScrollViewHandle} from '@/app/components/lists/RefreshScrollView';
import {PRELOAD_PAGE_ID} from '@/app/environment';
import {fetchCampusSquareAchvData, fetchOrBypassCache} from '@/app/services/AchvDataApi';
import {LocalStorage} from '@/app/services/LocalStorage';
import {anything, array, id, number, object, optional, text} from '@/packages/common/schemas';
import {type CarouselBanner, carouselBannersSchema} from './BannerCarousel';

export interface StarSchool {
  schoolInfo: {
    groupId?: string;
    name?: string;
    desc?: string;
    coverImage?: string;
    status?: string;
    articCnt?: number;
    memberCnt?: number;
    statData: {monthly: {liveness?: number}};
  };
  star: {termCnt?: number; desc?: string};
}

export interface OwnSchool {
  groupId?: string;
  name?: string;
  articCnt?: number;
  memberCnt?: number;
  statData: {monthly: {liveness?: number; livenessRank?: number}};
}

interface CampusSquareData {
  bannerList: {bannerList: CarouselBanner[]};
  starSchool: {starList: StarSchool[]};
  mySchoolInfo: {schoolInfo?: OwnSchool};
  activeSchoolList: {rankList: {group?: object; rankValue?: number}[]};
  activeTeacherList: {rankList: {user?: object; rankValue?: number}[]};
}

/** Replaces missing parts of a response by empty objects and lists. */
const campusSquare = object<CampusSquareData>({
  bannerList: object({bannerList: carouselBannersSchema}),
  starSchool: object({
    starList: array(
      object<StarSchool>({
        schoolInfo: object({
          groupId: id,
          name: text,
          desc: text,
          coverImage: text,
          status: text,
          articCnt: number,
          memberCnt: number,
          statData: object({monthly: object({liveness: number})}),
        }),
        star: object({termCnt: number, desc: text}),
      }),
    ),
  }),
  mySchoolInfo: object({
    schoolInfo: optional(
      object<OwnSchool>({
        groupId: id,
        name: text,
        articCnt: number,
        memberCnt: number,
        statData: object({monthly: object({liveness: number, livenessRank: number})}),
      }),
    ),
  }),
  activeSchoolList: object({rankList: array(object({group: anything, rankValue: number}))}),
  activeTeacherList: object({rankList: array(object({user: anything, rankValue: number}))}),
});

const PAGE_ID = PRELOAD_PAGE_ID.CAMPUS_SQUARE_VIEW;

/**
 * Loads the campus square for a user and his school. Until the response arrives, `pageData` is the previous response,
 * cached on the device.
 */
export function useCampusSquare(
  scrollView: RefObject<RefreshScrollViewHandle | null>,
  reader: {activeUserId?: string; groupId?: string},
) {
  const [pageData, setPageData] = useState<CampusSquareData>();
  const [hasFailed, setFailed] = useState(false);
  const {activeUserId, groupId} = reader;
  const latest = useRef(groupId);
  latest.current = groupId;

  const [page] = useState(() => {
    let mounted = false;
    let isLoading: Promise<void> | undefined;

    async function load(): Promise<void> {
      const asked = latest.current;
      setFailed(false);
      const answer = await fetchOrBypassCache(fetchCampusSquareAchvData, {groupId: asked}).catch(() => undefined);
      if (!mounted) return;
      const data = campusSquare.read(answer);
      if (data) {
        setPageData(data);
        LocalStorage.saveObjData({key: PAGE_ID, value: answer});
      }
      setFailed(!data);
      // the user's school has changed during the request: load the new one
      if (asked !== latest.current) await load();
    }

    return {
      /** One load at a time: a call during a load waits for it. */
      fetchDatas() {
        isLoading ??= load().finally(() => {
          isLoading = undefined;
        });
        return isLoading;
      },
      begin() {
        mounted = true;
        LocalStorage.getObjData({
          key: PAGE_ID,
          callback(_error, kept) {
            if (!mounted) return;
            setPageData(campusSquare.read(kept));
            scrollView.current?.onRefresh();
          },
        });
        return () => {
          mounted = false;
        };
      },
    };
  });

  useEffect(() => page.begin(), [page]);
  // changes with the user, and when he adds his school
  const shownTo = `${activeUserId} ${groupId}`;
  const reads = useRef(shownTo);
  useEffect(() => {
    if (reads.current !== shownTo) page.fetchDatas();
    reads.current = shownTo;
  }, [page, shownTo]);

  return {pageData, hasFailed, fetchDatas: page.fetchDatas};
}
