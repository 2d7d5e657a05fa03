import {useState} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DiscoverySelectNor, DiscoverySelectSel} from '@/app/img';

interface DeleteDialogBodyProps {
  text: string;
  /** Hears whether the timeline entries shall go too; without it that isn't offered. */
  selectCallback?: (isSelect: boolean) => void;
}

/** Asks before something published is deleted. */
export function DeleteDialogBody({text, selectCallback}: DeleteDialogBodyProps) {
  const [isSelect, setSelect] = useState(false);
  const toggle = () => {
    setSelect(!isSelect);
    selectCallback?.(!isSelect);
  };
  return (
    <View style={styles.body}>
      <Text style={styles.text}>{text}</Text>
      {selectCallback && (
        <TouchButton accessibilityRole="checkbox" aria-checked={isSelect} style={styles.choice} onPress={toggle}>
          <Image source={isSelect ? DiscoverySelectSel : DiscoverySelectNor} />
          <Text style={styles.choiceText}>同时删除动态</Text>
        </TouchButton>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  body: {paddingHorizontal: 20},
  text: {textAlign: 'center', fontSize: Sizes.font15, lineHeight: 22, color: Colors.mainTextColor},
  choice: {flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6, paddingTop: 16},
  choiceText: {fontSize: Sizes.font13, color: Colors.text75},
});
