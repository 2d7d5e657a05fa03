import {useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {CheckLabel} from '@/app/components/form/CheckLabel';
import {Colors, Sizes} from '@/app/constants/Theme';

interface DeleteDialogBodyProps {
  text: string;
  /**
   * Called when the user changes his choice: true to delete the timeline entries, too. If missing, there is no choice.
   */
  selectCallback?: (isSelect: boolean) => void;
}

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
        <View style={styles.choice}>
          <CheckLabel text="同时删除动态" isChecked={isSelect} onPress={toggle} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  body: {paddingHorizontal: 20},
  text: {textAlign: 'center', fontSize: Sizes.font15, lineHeight: 22, color: Colors.mainTextColor},
  choice: {alignItems: 'center', paddingTop: 11},
});
