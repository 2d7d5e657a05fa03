import {StyleSheet, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {Colors} from '@/app/constants/Theme';

/** Placeholder for one-sentence posts; no page opens it yet. */
const OneSentencePage = () => (
  <View style={styles.page}>
    <NavBar title="发布一句话" showLeftImage />
  </View>
);
export default OneSentencePage;

const styles = StyleSheet.create({page: {flex: 1, backgroundColor: Colors.white}});
