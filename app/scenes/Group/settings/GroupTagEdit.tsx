import {StyleSheet, Text, View} from 'react-native';
import {InputField} from '@/app/components/form/InputField';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import type {SceneProps} from '@/app/router';
import {MAX_TAGS} from '@/packages/common/contract/limits';
import {outcome} from '@/packages/common/outcome';
import {GroupFormLayout, plainFieldStyle} from './GroupFormLayout';
import {useGroupForm} from './useGroupForm';

const LONGEST_TAG = 8;
const OFFERED = 5;

/**
 * Cuts the text after the last allowed tag. Keeps a space at the end, after which the user types the next tag, and
 * U+2006, which iOS puts between the syllables of an unfinished pinyin composition.
 */
const cut = (text: string) =>
  text
    .split(/[^\S\u2006]+/)
    .slice(0, MAX_TAGS.column)
    .join(' ');
const tagsIn = (text: string) => text.split(/\s+/).filter(Boolean).slice(0, MAX_TAGS.column);

/** Edits the tags of a column as text, separated by spaces. */
export default function GroupTagEdit({
  site,
  tags = [],
  recommendTags = [],
  updateGroup,
}: SceneProps['GROUP_EDIT_TAG_VIEW']) {
  const form = useGroupForm('editGroupTagForm', {
    initial: {tags: cut(tags.join(' '))},
    mistakes: ({tags: text}) => [
      [tagsIn(text).some(tag => tag.length > LONGEST_TAG), '单个标签超过8个字 请修改后发布'],
    ],
    save: ({tags: text}) =>
      outcome(updateGroup, {platform: osName, groupId: site.id!, groupInfo: {tags: tagsIn(text)}}),
    failure: () => '保存失败',
  });
  const {tags: text = ''} = form.values;
  const chosen = tagsIn(text);

  const press = (name: string) => {
    const others = chosen.filter(tag => tag !== name);
    form.change({tags: cut((others.length < chosen.length ? others : [...chosen, name]).join(' '))});
  };
  return (
    <GroupFormLayout title="更改专栏标签" form={form}>
      <InputField
        {...form.field('tags', cut)}
        tagInput
        defaultValue={text}
        containerStyle={plainFieldStyle}
        placeholder="选择或输入标签 以空格隔开"
      />
      <View style={styles.chips}>
        {recommendTags.slice(0, OFFERED).map(({name}) => {
          const isChosen = chosen.includes(name);
          return (
            <TouchButton
              key={name}
              changeOpacity
              onPress={() => press(name)}
              aria-selected={isChosen}
              style={[styles.chip, isChosen && styles.chosen]}
            >
              <Text style={[styles.name, isChosen && styles.chosenName]}>{name}</Text>
            </TouchButton>
          );
        })}
      </View>
    </GroupFormLayout>
  );
}

const styles = StyleSheet.create({
  chips: {flexDirection: 'row', flexWrap: 'wrap', gap: 10, padding: 15},
  chip: {paddingHorizontal: 12, paddingVertical: 6, borderRadius: 14, backgroundColor: Colors.white},
  chosen: {backgroundColor: Colors.mainColor},
  name: {fontSize: Sizes.font13, color: Colors.mainTextColor},
  chosenName: {color: Colors.white},
});
