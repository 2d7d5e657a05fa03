import {useState} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {SectionTitleBar} from '@/app/components/SectionTitleBar';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ContributionArrowDown, ContributionArrowUp} from '@/app/img';
import {TagItem} from './TagItem';
import type {TagRowProps, TagsOfKind} from './tagTypes';

interface TagSectionProps extends TagRowProps {
  data: TagsOfKind;
  keyword?: string;
  showMore?: boolean;
  moreEvent?: () => void;
  /** Number of rows shown while the section is collapsed; without it all rows are shown. */
  maxLength?: number;
  showAllBtn?: boolean;
  /** Called instead of expanding the section. */
  showAllEvent?: () => void;
}

export function TagSection({data: section, showMore, moreEvent, maxLength = 0, showAllBtn, ...props}: TagSectionProps) {
  const {showAllEvent, ...row} = props;
  const [isWhole, setWhole] = useState(false);
  const {type, title = '', icon, data} = section;
  if (!data.length) return null;
  const isLong = maxLength > 0 && data.length > maxLength;
  const toggle = () => (showAllEvent ? showAllEvent() : setWhole(!isWhole));
  return (
    <View style={styles.section}>
      <SectionTitleBar icon={icon} title={title} showMore={Boolean(showMore)} moreEvent={moreEvent} hideDivider />
      <View style={styles.rows}>
        {(isLong && !isWhole ? data.slice(0, maxLength) : data).map((tag, index) => (
          <TagItem key={tag.objectId} {...row} type={type} index={index} data={tag} />
        ))}
        {showAllBtn && isLong && (
          <TouchButton changeOpacity onPress={toggle} buttonStyle={styles.foldPlace} style={styles.fold}>
            <Text style={styles.foldText}>{isWhole ? '点击收起' : '查看更多'}</Text>
            <Image source={isWhole ? ContributionArrowUp : ContributionArrowDown} />
          </TouchButton>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  section: {backgroundColor: Colors.white},
  rows: {gap: 8, paddingHorizontal: 15, paddingBottom: 12},
  foldPlace: {alignSelf: 'flex-end'},
  fold: {minHeight: 36, flexDirection: 'row', alignItems: 'center', gap: 4},
  foldText: {fontSize: Sizes.font13, color: Colors.text75},
});
