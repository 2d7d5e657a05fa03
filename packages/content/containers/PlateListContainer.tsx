import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {memoized} from '@/packages/common/memoized';
import {fetchActivityList, fetchPlateList} from '../actions/activities';
import {getActivityList, getPlateList} from '../model/group/selectors';

export interface PlateListProps {
  showActivities?: boolean;
  /** Any number except 0 limits `activityList` to the first three activities. */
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
export type PlateListProvidedProps = ProvidedProps<typeof plates>;

/** Provides all plates, and with `showActivities` also activities, the running ones first. */
export const PlateListContainer = <View,>(own: PlateListProps & ContainerProps<View, typeof plates>) => (
  <Container spec={plates} {...own} />
);
