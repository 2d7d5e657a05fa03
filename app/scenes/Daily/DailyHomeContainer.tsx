import {useRef, useState} from 'react';
import {updateThirdAppInstalledAction} from '@/app/services/config';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import {activeUserId, activeUserInfo, getLoginSessionKey} from '@/packages/user/selectors/session';
import {DailyHomeView} from './DailyHomeView';
import {fetchDailyByDate} from './data/dailyActions';
import {getDailyData} from './data/dailySelectors';

const dailyHome = {
  props: state => ({
    dailys: getDailyData(state),
    activeUserId: activeUserId(state),
    userInfo: plain(activeUserInfo(state)),
    loginSessionKey: getLoginSessionKey(state),
  }),
  actions: {fetchDailyByDate, fetchUserFollowStatus, updateThirdAppInstalledAction},
} satisfies ContainerSpec;
export type DailyHomeProvidedProps = ProvidedProps<typeof dailyHome>;

const DailyHomeContainer = () => <Container spec={dailyHome} component={KeyedPager} />;
export default DailyHomeContainer;

/** The key remounts the page when another user signs in, who then starts at the newest issue. */
const KeyedPager = (props: DailyHomeProvidedProps) => (
  <DailyHomePager key={props.activeUserId || 'defaultKey'} {...props} />
);

export type FetchDaily = (request: {
  type: 'refresh' | 'loadBefore';
}) => ReturnType<DailyHomeProvidedProps['fetchDailyByDate']>;

/** Keeps track of which issue to load next. */
function DailyHomePager({loginSessionKey, fetchDailyByDate, ...props}: DailyHomeProvidedProps) {
  // index of the next page to load: the stored issues are the newest ones, and each page has one issue
  const next = useRef(props.dailys.length);
  const lastRequest = useRef<Promise<unknown>>(Promise.resolve());
  const [more, setMore] = useState(true);

  const fetchPage: FetchDaily = async ({type}) => {
    const page = type === 'refresh' ? 0 : next.current;
    const answer = await fetchDailyByDate({limit: 1, page, type});
    const hasCome = answer.data.length > 0;
    if (hasCome) next.current = page + 1;
    setMore(hasCome);
    return answer;
  };
  // runs one request at a time: if an older issue arrived after a refresh, the list would lack the issues in between
  const fetchInTurn: FetchDaily = request => {
    const answer = lastRequest.current.then(() => fetchPage(request));
    lastRequest.current = answer.catch(() => undefined);
    return answer;
  };
  return <DailyHomeView key={loginSessionKey} {...props} more={more} fetchDailyByDate={fetchInTurn} />;
}
