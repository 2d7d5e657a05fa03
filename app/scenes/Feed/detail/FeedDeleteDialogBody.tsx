import {useState} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DiscoverySelectNor, DiscoverySelectSel} from '@/app/img';
import type {FeedDetailProps} from './feedDetailProps';

interface FeedDeleteDialogBodyProps extends Partial<FeedDetailProps> {
  /** Hears whether the timeline entries shall go too. */
  selectCallback: (isSelect: boolean) => void;
}

const KEEPS_TRACES = '该文已被投稿或已有点评评论，为保证平台体验和保护其他用户的内容，该操作仅删除文章正文内容';

/** Whether others reviewed, commented or took in the article: then only its text can go. */
export const hasTraces = ({reviewCount = 0, totalCommentCount = 0, postedGroups}: Partial<FeedDetailProps>) =>
  reviewCount > 0 || totalCommentCount > 0 || Boolean(postedGroups?.length);

export function FeedDeleteDialogBody(props: FeedDeleteDialogBodyProps) {
  const [isSelect, setSelect] = useState(false);
  const toggle = () => {
    setSelect(!isSelect);
    props.selectCallback(!isSelect);
  };
  return (
    <View style={styles.body}>
      <Text style={styles.text}>{hasTraces(props) ? KEEPS_TRACES : '确定要删除文章吗？该操作不可恢复'}</Text>
      {(props.isCreator || props.isSysAdmin) && (
        <TouchButton style={styles.choice} onPress={toggle}>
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
