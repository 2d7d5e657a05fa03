import {useCallback, useEffect, useRef, useState} from 'react';
import {ActivityIndicator, ScrollView, StyleSheet, Text, View} from 'react-native';
import {failureText} from '@/app/cells/runWithToast';
import {ReloadLink} from '@/app/components/lists/ReloadLink';
import type {ActionSheetHandle} from '@/app/components/menus/actionSheet';
import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import {NavBar} from '@/app/components/NavBar';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {ImageSheet} from '@/app/components/pictures/ImageSheet';
import {SettingRowItem} from '@/app/components/rows/SettingRowItem';
import {TouchButton} from '@/app/components/TouchButton';
import {type Identity, identityChoices} from '@/app/constants/identities';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {PickedImage} from '@/app/platform/imagePicker';
import {open} from '@/app/router';
import {captureState, ifSameUser} from '@/app/services/currentStore';
import {uploadFile} from '@/app/services/upload';
import type {InjectedViewProps} from '@/packages/common/Container';
import {isRefused} from '@/packages/common/contract/refusals';
import {getOwnValue} from '@/packages/common/getOwnValue';
import {outcome} from '@/packages/common/outcome';
import {isSameUser} from '@/packages/common/slices';
import type {ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {getOwnEducationList} from '@/packages/user/selectors/belongings';
import {EducationCell} from './EducationCell';

export const injectedProps = {userEducationList: getOwnEducationList};

interface EditProfileProps extends ActiveUserProvidedProps, InjectedViewProps<typeof injectedProps> {}

const identities: Record<Identity, string> = {normal: '学生', teacher: '老师', parent: '家长', other: '嘉宾'};

let lastSave: Promise<unknown> = Promise.resolve();

/**
 * Sends changes one after another, even if the page was opened again in between: on a slow line, the first change, or
 * its response with old values, could come last.
 */
function inOrder<A>(send: () => Promise<A>): Promise<A | undefined> {
  const atStart = captureState();
  const sending = lastSave.then(() => (isSameUser(atStart) ? send() : undefined));
  lastSave = sending.catch(() => undefined);
  return sending;
}

export function EditProfileView(props: EditProfileProps) {
  const {activeUserInfo, activeUserDetail, userEducationList, fetchUserEducationRecord, fetchUserInfo} = props;
  const {id: userId, avatar, nickname, gender, type = ''} = activeUserInfo;
  const {personalSign, teacherIdentifiedStatus} = activeUserDetail;
  const certifiedTeacher = teacherIdentifiedStatus === 'review_passed';
  const imageSheet = useRef<ActionSheetHandle>(null);

  const lastPicked = useRef('');
  const [schools, setSchools] = useState<'loading' | 'unknown' | 'known'>('loading');

  const loadSchools = useCallback(async () => {
    setSchools('loading');
    const {ok} = await outcome(fetchUserEducationRecord, {userId});
    setSchools(ok ? 'known' : 'unknown');
  }, [userId, fetchUserEducationRecord]);
  useEffect(() => {
    if (!userId) return;
    loadSchools();
    outcome(fetchUserInfo, {userId});
  }, [userId, loadSchools, fetchUserInfo]);

  /** Without `text`, a refusal shows no toast. */
  function reportFailure(error: any, text?: string) {
    showToast({text: failureText(error, text)});
    // without a response, the backend may have made the change all the same
    if (!isRefused(error)) outcome(fetchUserInfo, {userId});
  }

  const save = async (fields: {gender: number} | {type: string}, success: string, failure?: string) => {
    const saved = await ifSameUser(inOrder(() => outcome(props.updateUserInfo, fields)));
    if (saved?.ok) showToast({text: success, type: 'success'});
    else if (saved) reportFailure(saved.error, failure);
  };

  async function saveAvatar({mime, path}: PickedImage) {
    lastPicked.current = path;
    const atStart = captureState();
    try {
      const {savedPos} = await uploadFile({mime, fileUri: path});
      // if the user has picked another picture during the upload, this one must not replace it
      if (!mime.includes('image/') || lastPicked.current !== path) return;
      await inOrder(() => props.updateUserInfo({userId, avatar: savedPos}));
      if (isSameUser(atStart)) showToast({text: '修改头像成功', type: 'success'});
    } catch (error) {
      if (isSameUser(atStart)) reportFailure(error, '修改头像失败');
    }
  }

  const chooseGender = () => {
    const choice = (text: string, value: number) =>
      [text, () => save({gender: value}, '修改性别成功', '修改性别失败')] as const;
    openActionSheetWith([choice('男', 1), choice('女', 0)]);
  };
  const chooseIdentity = () =>
    openActionSheetWith(
      identityChoices.map(([value, text]) => [text, () => save({type: value}, '修改身份成功')] as const),
    );

  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={styles.groups}>
        <SettingRowItem
          title="头像"
          isAvatar
          avatarUri={avatar}
          gender={gender}
          action={() => imageSheet.current?.actionSheet.show()}
        />
        <View>
          <SettingRowItem
            title="昵称"
            text={nickname}
            showDivider
            action={() => open('EDIT_PROFILE_INPUT_VIEW', {types: 'nickname', userId})}
          />
          <SettingRowItem
            title="简介"
            text={personalSign || '未设置'}
            showDivider
            action={() => open('EDIT_PROFILE_INPUT_VIEW', {types: 'personalSign', certifiedTeacher})}
          />
          <SettingRowItem title="性别" text={gender === 1 ? '男' : '女'} action={chooseGender} />
        </View>
        <SettingRowItem
          title="身份"
          text={(getOwnValue(identities, type) ?? '嘉宾') + (type === 'teacher' && certifiedTeacher ? '(已认证)' : '')}
          disabled={certifiedTeacher}
          action={chooseIdentity}
        />
        <View style={styles.schools}>
          <View style={styles.heading}>
            <Text style={styles.title}>教育经历</Text>
            {userEducationList.length > 0 && (
              <TouchButton changeOpacity onPress={() => open('EDUCATION_EXPERIENCE')} style={styles.link}>
                <Text style={styles.linkText}>管理</Text>
              </TouchButton>
            )}
          </View>
          {userEducationList.map(record => (
            <EducationCell key={record.objectId} record={record} userType={type} />
          ))}
          {!userEducationList.length && schools === 'loading' && (
            <ActivityIndicator color={Colors.mainColor} style={styles.loading} />
          )}
          {!userEducationList.length && schools === 'unknown' && <ReloadLink reload={loadSchools} />}
          {!userEducationList.length && schools === 'known' && (
            <TouchButton changeOpacity onPress={() => open('ADD_SCHOOL_INFO')} style={styles.add}>
              <Text style={styles.addText}>添加学校信息</Text>
            </TouchButton>
          )}
        </View>
      </ScrollView>
      <NavBar title="修改个人资料" showLeftImage />
      <ImageSheet ref={imageSheet} callback={saveAvatar} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  groups: {paddingTop: NAV_BAR_HEIGHT + 12, paddingBottom: 30, gap: 12},
  schools: {backgroundColor: Colors.white, paddingHorizontal: 15, paddingBottom: 8},
  heading: {minHeight: 47, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  title: {fontSize: Sizes.font15, color: Colors.mainTextColor},
  link: {minHeight: 44, justifyContent: 'center', paddingLeft: 20},
  linkText: {fontSize: Sizes.font14, color: Colors.mainColor},
  add: {
    minHeight: 44,
    marginBottom: 12,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 22,
    borderColor: Colors.mainColor,
  },
  loading: {minHeight: 44, marginBottom: 12},
  addText: {fontSize: Sizes.font14, color: Colors.mainColor},
});
