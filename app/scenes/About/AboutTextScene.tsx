import {ScrollView, StyleSheet, Text, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router';
import {COPYRIGHT} from './copyright';
import {AGREEMENT, INTRODUCTION} from './texts';

const texts = [INTRODUCTION, COPYRIGHT, AGREEMENT];

/** Shows one of the app's fixed texts, selected by `index`: introduction, copyright or user agreement. */
const AboutTextView = ({title, index = -1}: SceneProps['ABOUT_US_TEXT']) => (
  <View style={styles.page}>
    <ScrollView contentContainerStyle={styles.content}>
      <Text selectable style={styles.text}>
        {texts[index] ?? ''}
      </Text>
    </ScrollView>
    <NavBar title={title} showLeftImage />
  </View>
);
export default AboutTextView;

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  content: {paddingTop: NAV_BAR_HEIGHT + 16, paddingHorizontal: 15, paddingBottom: 30},
  text: {fontSize: Sizes.font15, lineHeight: 25, color: Colors.mainTextColor},
});
