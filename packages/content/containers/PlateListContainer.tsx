import {Container, type ContainerSpec, type GivenBy, type Shows} from '@/packages/common/Container';
import {memoized} from '@/packages/common/memoized';
import {fetchActivityList, fetchPlateList} from '../actions/activities';
import {getActivityList, getPlateList} from '../model/group/selectors';

export interface PlateListProps {
  showActivities?: boolean;
  /** Only the first three activities. */
  itemCnt?: number;
}

const FEW = 3;
const activities = memoized((state, isShort: boolean) => getActivityList(state).slice(0, isShort ? FEW : undefined));

const plates = {
  props: (state, {showActivities, itemCnt}) => ({
    plateList: getPlateList(state, 'plate'),
    ...(showActivities && {activityList: activities(state, Boolean(itemCnt))}),
  }),
  actions: {fetchPlateList},
  methods: (dispatch, own) => ({
    fetchDatas() {
      if (own().showActivities) dispatch(fetchActivityList({}));
      return dispatch(fetchPlateList({}));
    },
  }),
} satisfies ContainerSpec<PlateListProps>;
export type PlateListGiven = GivenBy<typeof plates>;

/** All plates, with the contests that run where they are wanted. */
export const PlateListContainer = <View,>(own: PlateListProps & Shows<View, typeof plates>) => (
  <Container spec={plates} {...own} />
);
