import {ScrollView, StyleSheet, Text, View} from 'react-native';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {LinedText} from '@/app/components/rows/LinedText';
import {TouchButton} from '@/app/components/TouchButton';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {PlateListContainer, type PlateListProvidedProps} from '@/packages/content/containers/PlateListContainer';

const IN_A_ROW = 3;

type PlateType = PlateListProvidedProps['plateList'][number];

const openPlate = ({groupId, plateName}: PlateType['datas'][number]) =>
  open('PLATE_HOME_VIEW', {groupId, plateName, from: calcuStatFromParam('plate', {source: 'find'})});

function PlateGrid({plateList, fetchPlateList}: PlateListProvidedProps) {
  const {state, reload} = useFirstLoad(fetchPlateList, {});
  if (!plateList.length) {
    if (state === 'loading') return <LoadingView />;
    return state === 'failed' ? <LoadFailedView reload={reload} /> : <EmptyView />;
  }
  return (
    <ScrollView contentContainerStyle={styles.plates}>
      {plateList.map(({type, name, datas}) => (
        <View key={type}>
          <LinedText text={name} style={styles.type} />
          <PlateCells datas={datas} />
        </View>
      ))}
    </ScrollView>
  );
}

function PlateCells({datas}: Pick<PlateType, 'datas'>) {
  const empty = Array.from({length: (IN_A_ROW - (datas.length % IN_A_ROW)) % IN_A_ROW});
  return (
    <View style={styles.cells}>
      {datas.map((plate, index) => (
        <TouchButton
          key={plate.groupId}
          changeOpacity
          onPress={() => openPlate(plate)}
          buttonStyle={[styles.cell, (index + 1) % IN_A_ROW > 0 && styles.edge]}
          style={styles.content}
        >
          <Text numberOfLines={1} style={styles.name}>
            {plate.plateName}
          </Text>
        </TouchButton>
      ))}
      {empty.map((_, index) => (
        <View key={index} style={styles.cell} />
      ))}
    </View>
  );
}

export default function PlateListScene() {
  return (
    <View style={styles.page}>
      <PlateListContainer component={PlateGrid} />
      <NavBar title="版块" showLeftImage />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
  plates: {paddingBottom: PAGE_PADDING_BOTTOM},
  type: {fontSize: Sizes.font12, color: Colors.text96},
  cells: {flexDirection: 'row', flexWrap: 'wrap'},
  cell: {
    width: Math.floor(PAGE_WIDTH / IN_A_ROW),
    height: 57,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderColor: Colors.BrColor,
  },
  edge: {borderRightWidth: StyleSheet.hairlineWidth},
  content: {height: 56, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 6},
  name: {fontSize: Sizes.font14, color: Colors.mainTextColor},
});
