import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {AnthologyWeekly, PropositionAnthology} from '@/app/img';
import {open} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import type {setHideCorpusListGuide} from '@/app/services/guide/guideActions';
import type {BoundActions} from '@/packages/common/Container';
import {CorpusDetailView} from '../detail/CorpusDetailView';
import {openCorpusList} from './openCorpusList';

type ClassWorkReviewViewProps = SceneProps['CLASS_WORK_REVIEW_VIEW'] &
  BoundActions<{setHideCorpusListGuide: typeof setHideCorpusListGuide}> & {isCorpusListShowed: boolean};

/** All homework of a class, for its managers. */
export const ClassWorkReviewView = (props: ClassWorkReviewViewProps) => (
  <CorpusDetailView title="作业批阅" groupId={props.groupId} renderHeader={() => <Collections {...props} />} />
);

function Collections(page: ClassWorkReviewViewProps) {
  const {groupId, site, isGroupAdmin, isSysAdmin, activeUserId} = page;
  const openWeeks = () => open('WEEKLY_CORPUS', {groupId, site, isGroupAdmin, isSysAdmin, activeUserId});
  return (
    <View style={styles.row}>
      <Collection text="每周作业集" image={AnthologyWeekly} onPress={openWeeks} />
      <View style={styles.line} />
      <Collection text="命题作业集" image={PropositionAnthology} onPress={() => openCorpusList(page)} />
    </View>
  );
}

interface CollectionProps {
  text: string;
  image: ImageSourcePropType;
  onPress: () => void;
}

const Collection = ({text, image, onPress}: CollectionProps) => (
  <TouchButton changeOpacity onPress={onPress} buttonStyle={styles.button} style={styles.content}>
    <Image source={image} />
    <Text style={styles.text}>{text}</Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', marginBottom: 10, backgroundColor: Colors.white},
  line: {width: StyleSheet.hairlineWidth, height: 30, backgroundColor: Colors.greyE4},
  button: {flex: 1},
  content: {height: 74, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 10},
  text: {fontSize: Sizes.font15, color: Colors.mainTextColor},
});
