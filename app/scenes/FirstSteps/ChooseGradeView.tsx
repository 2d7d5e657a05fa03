import {ScrollView, StyleSheet, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import {popIfShowing, useScene} from '@/app/router';
import {NameRow} from '../SchoolChoice/NameRow';

const GRADES = ['小学', '初一', '初二', '初三', '高一', '高二', '高三'];

export default function ChooseGradeView() {
  const {id} = useScene();
  const choose = (text: string) => popIfShowing(id, {refresh: {chooseType: 'grade', text}});
  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={styles.list}>
        {GRADES.map(grade => (
          <NameRow key={grade} name={grade} onPress={() => choose(grade)} />
        ))}
      </ScrollView>
      <NavBar title="选择年级" showLeftImage />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  list: {paddingTop: NAV_BAR_HEIGHT, paddingBottom: PAGE_PADDING_BOTTOM},
});
