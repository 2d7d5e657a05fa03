import {memo} from 'react';
import {Image, StyleSheet} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {CheckOff, CheckOn} from '@/app/img';
import {type CorpusFieldsOfRow, CorpusRow} from './CorpusRow';

interface Choice {
  corpus: {corpusId?: string; inbox?: string};
}

declare module '@/app/components/lists/cell' {
  interface PassedProps {
    /** The chosen sets of homework. The page stores them, because rows lose their state when scrolled away. */
    chosenCorpusIds?: string[];
    handleAddCorpusToContribute?: (choice: Choice) => void;
    handleDeleteCorpusToContribute?: (choice: Choice) => void;
  }
}

const ChooseCorpusCell = memo((corpus: CorpusFieldsOfRow) => {
  const {id: corpusId = '', inbox, name, passedProps} = corpus;
  const isChosen = passedProps?.chosenCorpusIds?.includes(corpusId) ?? false;
  const change = isChosen ? passedProps?.handleDeleteCorpusToContribute : passedProps?.handleAddCorpusToContribute;
  return (
    <CorpusRow
      corpus={corpus}
      gap={16}
      right={
        <TouchButton
          changeOpacity
          accessibilityRole="checkbox"
          aria-checked={isChosen}
          accessibilityLabel={name}
          onPress={() => change?.({corpus: {corpusId, inbox}})}
          style={styles.button}
        >
          <Image source={isChosen ? CheckOn : CheckOff} />
        </TouchButton>
      }
    />
  );
});
export default ChooseCorpusCell;

const styles = StyleSheet.create({button: {width: 40, minHeight: 40, alignItems: 'center', justifyContent: 'center'}});
