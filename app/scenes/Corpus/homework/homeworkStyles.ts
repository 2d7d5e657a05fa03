import {StyleSheet} from 'react-native';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';

export const homeworkStyles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  bar: {backgroundColor: Colors.navBarColorGreen},
  hint: {
    paddingHorizontal: 15,
    paddingVertical: 12,
    fontSize: Sizes.font12,
    lineHeight: 17,
    color: Colors.text96,
    backgroundColor: Colors.white,
  },
});
