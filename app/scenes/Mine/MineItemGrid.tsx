import {Image, StyleSheet, Text, View} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {MineItem} from './MineCenterItems';

export const MineItemGrid = ({items}: {items: MineItem[]}) => (
  <View style={styles.grid}>
    {items.map(({text, iconUri, action, customAnalPayload}) => (
      <TouchButton key={text} changeOpacity onPress={action} customAnalPayload={customAnalPayload} style={styles.cell}>
        <Image source={iconUri} style={styles.icon} />
        <Text style={styles.text}>{text}</Text>
      </TouchButton>
    ))}
  </View>
);

const styles = StyleSheet.create({
  grid: {flexDirection: 'row', flexWrap: 'wrap', paddingVertical: 8, backgroundColor: Colors.white},
  cell: {width: Math.floor(PAGE_WIDTH / 4), paddingVertical: 10, alignItems: 'center'},
  icon: {width: 28, height: 28},
  text: {marginTop: 8, fontSize: Sizes.font13, color: Colors.mainTextColor},
});
