import {useEffect, useState} from 'react';
import {ScrollView, StyleSheet, Text, View} from 'react-native';
import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import {NavBar} from '@/app/components/NavBar';
import {hideSheet, showSheet} from '@/app/components/overlays/DialogManager';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {SettingRowItem} from '@/app/components/rows/SettingRowItem';
import {useSubmitOnce} from '@/app/components/useSubmitOnce';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open, popIfShowing, type SceneProps, useScene} from '@/app/router';
import {transDateToPick, transDateToService, transDateToUi} from '@/app/services/times';
import {outcome} from '@/packages/common/outcome';
import {ActiveUserContainer, type ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {MonthPicker} from './MonthPicker';
import {isMonth, type PickedMonth} from './months';

type Given = SceneProps['ADD_SCHOOL_INFO'];

const AddSchoolInfoScene = (props: Given) => <ActiveUserContainer component={AddSchoolInfo} {...props} />;
export default AddSchoolInfoScene;

const BEGIN = '开始时间';
const END = '结束时间';

/** Adds a school to the user's profile, or changes one. */
function AddSchoolInfo(props: Given & ActiveUserProvidedProps) {
  const {navTitle = '添加学校信息', educationId, classNo, schoolInfo, activeUserId = ''} = props;
  const {id: sceneId} = useScene();
  const [school, setSchool] = useState({name: props.schoolName, code: props.schoolCode});
  const [period, setPeriod] = useState(props.period);
  const [dates, setDates] = useState({[BEGIN]: props.beginTime, [END]: props.endTime});

  // `SCHOOL_LIST_VIEW` sets `schoolInfo` when the user returns from it
  useEffect(() => {
    if (schoolInfo) setSchool({name: schoolInfo.school, code: schoolInfo.schoolCode});
  }, [schoolInfo]);

  const pick = (name: typeof BEGIN | typeof END) => {
    const take = (date: PickedMonth) => {
      hideSheet();
      // the picker also offers "until now", which can't be a start
      if (name === END || isMonth(date[1])) setDates(old => ({...old, [name]: date}));
    };
    showSheet(<MonthPicker title={name} value={pickedOf(dates[name])} onConfirm={take} onClose={hideSheet} />);
  };

  const {isSending, send} = useSubmitOnce(async () => {
    const mistake = mistakeIn(dates[BEGIN], dates[END], school.code, period);
    if (mistake) return showToast({text: mistake});
    const record = {
      userId: activeUserId,
      schoolCode: school.code ?? '',
      schoolName: school.name ?? '',
      classNo,
      beginTime: transDateToService(dates[BEGIN]),
      endTime: transDateToService(dates[END]),
      period: period as '初中',
    };
    const {ok} = educationId
      ? await outcome(props.updateEducationRecord, {...record, educationId})
      : await outcome(props.addEducationRecord, record);
    if (!ok) return;
    // with a user's first record, the backend also creates one for his current school: load both
    if (!educationId) outcome(props.fetchUserEducationRecord, {userId: activeUserId});
    popIfShowing(sceneId);
  });

  const row = (title: string, text: string, action: () => void, isLast = false) => (
    <SettingRowItem title={title} text={text} showDivider={!isLast} action={action} />
  );
  const dateText = (name: typeof BEGIN | typeof END) => (dates[name] ? transDateToUi(dates[name]) : `请选择${name}`);
  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={styles.content}>
        {row('学校', school.name || '请选择学校', () => open('SCHOOL_LIST_VIEW', {isAutoPosition: true}))}
        {row('学段', period || '请选择学段', () =>
          openActionSheetWith(['初中', '高中'].map(text => [text, () => setPeriod(text)] as const)),
        )}
        {row('班级', classNo || '请填写班级', () =>
          open('EDIT_PROFILE_INPUT_VIEW', {title: 'classNo', types: 'editClassInfo', classNo}),
        )}
        {row(BEGIN, dateText(BEGIN), () => pick(BEGIN))}
        {row(END, dateText(END), () => pick(END), true)}
        <Text style={styles.note}>教育经历仅相互关注好友可见</Text>
      </ScrollView>
      <NavBar title={navTitle} showLeftImage showRightText rightText="提交" rightClickEvent={() => send()} />
      {isSending && <LoadingOverlay />}
    </View>
  );
}

type Month = Given['beginTime'];

const pickedOf = (date: Month): PickedMonth =>
  typeof date?.[0] === 'string' && date[0].endsWith('年') ? (date as PickedMonth) : transDateToPick(date);

function mistakeIn(begin: Month, end: Month, schoolCode?: string, period?: string): string | undefined {
  const [[beginYear, beginMonth], [endYear, endMonth]] = [begin, end].map(transDateToService);
  if ([beginYear, beginMonth, endYear, endMonth].some(Number.isNaN)) return '请选择开始时和结束时间';
  if (beginYear > endYear || (beginYear === endYear && beginMonth >= endMonth)) return '开始时间不能大于结束时间';
  // the backend identifies a school by its code
  if (!schoolCode) return '请选择学校';
  return period ? undefined : '请选择年级';
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  content: {paddingTop: NAV_BAR_HEIGHT + 12, paddingBottom: 30},
  note: {padding: 15, fontSize: Sizes.font12, color: Colors.text96},
});
