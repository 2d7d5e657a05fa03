import {StyleSheet, Text, View} from 'react-native';
import {failureText} from '@/app/cells/runWithToast';
import {FormScrollView} from '@/app/components/form/AboveKeyboard';
import {InputField} from '@/app/components/form/InputField';
import {removeSpace} from '@/app/components/form/inputText';
import {useForm} from '@/app/components/form/useForm';
import {NavBar} from '@/app/components/NavBar';
import {useKeyboardHeight} from '@/app/components/overlays/keyboard';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {useBackToClose} from '@/app/components/overlays/useBackToClose';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {ImagePickerField, ImageTypes} from '@/app/components/pictures/ImagePickerField';
import type {Picture} from '@/app/components/pictures/imageLayouts';
import {useWhenShowing} from '@/app/components/useOnReturn';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {osName} from '@/app/platform/os';
import {open, type SceneProps} from '@/app/router';
import type {ColumnPlate} from '@/packages/common/contract/app';
import {outcome} from '@/packages/common/outcome';
import type {CreateGroupProvidedProps} from '@/packages/content/containers/CreateGroupContainer';
import {useCoverUpload} from '../useCoverUpload';
import {ColumnTagField} from './tags/ColumnTagField';

interface ColumnFields {
  avatar: Picture;
  name: string;
  desc: string;
  tags: string;
}

interface CreateColumnFormProps
  extends CreateGroupProvidedProps,
    Pick<SceneProps['CREATE_GROUP_VIEW'], 'selectedPlateId'> {
  tags: ColumnPlate[];
  selectedTags?: string[];
}

const LONGEST_NAME = 12;
const LONGEST_DESC = 100;
const SHORTEST_DESC = 10;
const TAKEN = 202;
const TIPS = ['有爱小提示', '专栏标签为非填选', '但选择标签后更容易让大家看到你的专栏呦'];

/** Creates a column, whose page then replaces the form. */
export function CreateColumnForm({tags, selectedPlateId, selectedTags = [], createGroup}: CreateColumnFormProps) {
  const onceShowing = useWhenShowing();
  const isTyping = useKeyboardHeight() > 0;
  const cover = useCoverUpload();
  const {field, submit, submitting} = useForm<ColumnFields>('createGroupForm', {
    async onSubmit({name = '', desc = ''}) {
      const mistake = mistakeIn(cover.avatar, name, desc);
      if (mistake) return showToast({text: mistake});
      hideKeyboard();
      const groupInfo = {
        ...({articCnt: 0, memberCnt: 1, type: 'public', subType: SPECIAL_COLUMN} as const),
        name,
        desc,
        coverImage: cover.avatar,
        tags: selectedTags,
        relativePlate: selectedPlateId || undefined,
      };
      const created = await outcome(createGroup, {platform: osName, groupInfo});
      if (!created.ok) {
        const text = created.error?.code === TAKEN ? '该专栏名已经存在' : '创建专栏失败';
        return showToast({text: failureText(created.error, text)});
      }
      showToast({text: '创建专栏成功', type: 'success'});
      const groupId = created.value.id;
      onceShowing(() => open('GROUP_DETAIL_VIEW', {groupId, groupType: SPECIAL_COLUMN, type: 'replace'}));
      return true;
    },
  });
  useBackToClose(submitting);
  const selectTag = () => {
    hideKeyboard();
    open('CREATE_GROUP_VIEW_TAGS', {selectedTags, selectedPlateId, tags});
  };
  return (
    <View style={styles.page}>
      <FormScrollView contentContainerStyle={styles.content}>
        <ImagePickerField
          key={cover.failures}
          {...field('avatar')}
          inputType={ImageTypes.CREATE_COLUMN_COVER}
          image={{path: cover.avatar}}
          callback={cover.upload}
        />
        <InputField
          {...field('name', removeSpace)}
          maxLength={LONGEST_NAME}
          placeholder="来给你的专栏取个名字(不超过12个字)"
        />
        <InputField
          {...field('desc')}
          multiline
          maxLength={LONGEST_DESC}
          placeholder="向大家介绍你的专栏"
          containerStyle={styles.desc}
        />
        <ColumnTagField {...field('tags')} tags={selectedPlateId ? selectedTags.join(' ') : ''} selectTag={selectTag} />
        {!isTyping && (
          <View style={styles.tips}>
            {TIPS.map(tip => (
              <Text key={tip} style={styles.tip}>
                {tip}
              </Text>
            ))}
          </View>
        )}
      </FormScrollView>
      <NavBar title="创建专栏" showLeftImage showRightText rightText="完成" rightClickEvent={submit} />
      {(submitting || cover.animating) && <LoadingOverlay />}
    </View>
  );
}

function mistakeIn(avatar: string, name: string, desc: string): string | undefined {
  if (!avatar) return '请上传封面图';
  if (!name) return '请填写专栏名';
  if (!desc.trim()) return '请填写简介';
  return desc.length < SHORTEST_DESC ? '简介不可以少于10个字哦' : undefined;
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  content: {
    gap: 16,
    paddingTop: NAV_BAR_HEIGHT + 24,
    paddingHorizontal: 20,
    paddingBottom: 24 + PAGE_PADDING_BOTTOM,
  },
  desc: {height: 88},
  tips: {marginTop: 12, gap: 6},
  tip: {fontSize: Sizes.font12, lineHeight: 18, textAlign: 'center', color: Colors.text96},
});
