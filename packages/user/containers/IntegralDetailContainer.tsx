import {useCallback, useState} from 'react';
import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import type {ParamsOf} from '@/packages/common/contract';
import {copyFailureSignal} from '@/packages/common/outcome';
import type {ActionParams} from '@/packages/common/params';
import {fetchUserIntegralDetails, type IntegralPage, manageIntegral} from '../actions/points';
import {fetchUserInfo, fetchUserPermissions} from '../actions/users';
import {getUserIntegralDetails} from '../selectors/belongings';
import {haveManageIntegralPerm} from '../selectors/permissions';
import {activeUserId, getUserPermissions, userDetailById, userInfoById} from '../selectors/session';

type PointParams = ParamsOf<'wexaFetchUserIntegralDetails'>;
type PageParams = ActionParams<Partial<PointParams>>;

export interface IntegralDetailProps {
  userId: string;
  actionType?: PointParams['actionType'];
}

interface Counting {
  loadedCount: number;
  onFetchDataDone(page?: Partial<IntegralPage> & {length?: number}, reset?: boolean): void;
}

const PAGE_SIZE = 10;

const integralDetail = {
  props: (state, {userId, actionType}) => ({
    userInfo: userInfoById(state, userId),
    userDetail: userDetailById(state, userId),
    integralDetails: getUserIntegralDetails(state, userId, actionType),
    activeUserId: activeUserId(state),
    haveManageIntegralPerm: haveManageIntegralPerm(getUserPermissions(state, activeUserId(state))),
  }),
  actions: {manageIntegral, fetchUserInfo},
  injectedProps: 'none',
  methods: (dispatch, own, getState) => {
    const stored = () => getUserIntegralDetails(getState(), own().userId, own().actionType);
    const fetchPage = (params: PageParams = {}) => {
      const {userId, actionType} = own();
      return dispatch(fetchUserIntegralDetails({userId, actionType, ...params}));
    };
    const fetchDatas = (params?: PageParams) => {
      const activeUser = activeUserId(getState());
      if (activeUser && !Object.keys(getUserPermissions(getState(), activeUser)).length) {
        dispatch(fetchUserPermissions({userId: activeUser}));
      }
      return fetchPage(params);
    };
    const refreshDatasInternal = (params: PageParams = {}) =>
      fetchPage({...params, maxTime: params.maxTime ?? stored()[0]?.createdAt});
    const loadMoreDatasInternal = async ({loadedCount = 0, ...params}: PageParams & {loadedCount?: number}) => {
      const {count = PAGE_SIZE} = params;
      const last = stored()[loadedCount - 1] ?? stored().at(-1);
      const page = await fetchPage({...params, count, minTime: params.minTime ?? last?.createdAt});
      return page && {loadedCount: loadedCount + count, length: page.integralDetails.length};
    };
    return {
      fetchDatas: copyFailureSignal(fetchUserIntegralDetails, fetchDatas),
      refreshDatasInternal,
      loadMoreDatasInternal,
      async refreshDatas(params?: PageParams) {
        const page = await refreshDatasInternal(params);
        own().onFetchDataDone(page, true);
        return page && {...page, moreDatas: page.integralDetails.length >= PAGE_SIZE};
      },
      async loadMoreDatas() {
        const page = await loadMoreDatasInternal({loadedCount: own().loadedCount});
        own().onFetchDataDone(page);
        return page && {...page, moreDatas: page.length >= PAGE_SIZE};
      },
    };
  },
} satisfies ContainerSpec<IntegralDetailProps & Counting>;

export type IntegralDetailProvidedProps = ProvidedProps<typeof integralDetail>;

/** Provides a user's point history. `loadedCount` is the number of entries loaded so far. */
export function IntegralDetailContainer<View>(own: IntegralDetailProps & ContainerProps<View, typeof integralDetail>) {
  const [loadedCount, setLoadedCount] = useState(0);
  const onFetchDataDone: Counting['onFetchDataDone'] = useCallback((page, reset) => {
    if (!page) return;
    const added = page.integralDetails?.length ?? page.length ?? 0;
    setLoadedCount(count => (reset ? 0 : count) + added);
  }, []);
  return <Container spec={integralDetail} {...own} loadedCount={loadedCount} onFetchDataDone={onFetchDataDone} />;
}
