import {useState} from 'react';
import {Image, type ImageSourcePropType, ScrollView, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {NavBar} from '@/app/components/NavBar';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {MineDelete, MineEditl, MineSelectNor, MineSelectSel} from '@/app/img';
import {open} from '@/app/router';
import {transDateToUi} from '@/app/services/times';
import type {InjectedViewProps} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {ActiveUserContainer, type ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import type {EducationRecord} from '@/packages/user/records/UserState';
import {getOwnEducationList} from '@/packages/user/selectors/belongings';

const injectedProps = {userEducationList: getOwnEducationList};

const EducationExperienceScene = () => (
  <ActiveUserContainer component={EducationExperience} injectedProps={injectedProps} />
);
export default EducationExperienceScene;

const LONGEST_CLASS = 5;

/** All schools in the user's profile. */
function EducationExperience(props: ActiveUserProvidedProps & InjectedViewProps<typeof injectedProps>) {
  const {userEducationList, activeUserInfo} = props;
  const [animating, setAnimating] = useState(false);
  const label = ['normal', 'teacher'].includes(activeUserInfo.type ?? '') ? '当前所在学校' : '设为展示学校';

  async function makeCurrent({schoolCode, objectId: educationId}: EducationRecord) {
    if (animating) return;
    if (!schoolCode) return showToast({text: '请选择学校'});
    setAnimating(true);
    await outcome(props.setDefaultSchool, {schoolCode, educationId} as Parameters<typeof props.setDefaultSchool>[0]);
    setAnimating(false);
  }
  function remove({isDefault, objectId: educationId}: EducationRecord) {
    if (isDefault) return showToast({text: '当前所在学校信息不可删除'});
    showDialog({
      headerText: '小提示',
      bodyText: '删除学校信息 将无法恢复',
      onConfirm: () =>
        void outcome(props.deleteEducationRecord, {educationId} as Parameters<typeof props.deleteEducationRecord>[0]),
    });
  }
  const edit = ({objectId: educationId, ...record}: EducationRecord) => {
    const {beginTime, endTime, schoolName, period, schoolCode, classNo} = record;
    const known = {beginTime, endTime, schoolName, period, schoolCode, classNo};
    open('ADD_SCHOOL_INFO', {navTitle: '修改学校信息', educationId, ...known});
  };
  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={styles.cards}>
        {userEducationList.map(record => (
          <RecordCard
            key={record.objectId}
            record={record}
            label={label}
            onChoose={() => makeCurrent(record)}
            onEdit={() => edit(record)}
            onRemove={() => remove(record)}
          />
        ))}
      </ScrollView>
      <TouchButton changeOpacity onPress={() => open('ADD_SCHOOL_INFO')} style={styles.add}>
        <Text style={styles.addText}>添加新的教育经历</Text>
      </TouchButton>
      <NavBar title="教育经历管理" showLeftImage />
      {animating && <LoadingOverlay />}
    </View>
  );
}

interface RecordCardProps {
  record: EducationRecord;
  label: string;
  onChoose: () => void;
  onEdit: () => void;
  onRemove: () => void;
}

function RecordCard({record, label, onChoose, onEdit, onRemove}: RecordCardProps) {
  const {beginTime, endTime, period = '', classNo = '', schoolName, isDefault} = record;
  const years = beginTime ? `${transDateToUi(beginTime)} - ${endTime ? transDateToUi(endTime) : ''}` : '';
  const isLong = isDefault && classNo.length > LONGEST_CLASS;
  return (
    <View style={styles.card}>
      <View style={styles.line}>
        <Text numberOfLines={1} style={styles.time}>
          {[years, period, isLong ? `${classNo.slice(0, LONGEST_CLASS)}...` : classNo].join('   ')}
        </Text>
        {isDefault && <Text style={styles.mark}>{label}</Text>}
      </View>
      <Text numberOfLines={1} style={styles.school}>
        {schoolName}
      </Text>
      <Divider />
      <View style={styles.line}>
        <SmallButton image={isDefault ? MineSelectSel : MineSelectNor} text={label} onPress={onChoose} />
        <View style={styles.pair}>
          <SmallButton image={MineEditl} text="编辑" onPress={onEdit} />
          <SmallButton image={MineDelete} text="删除" onPress={onRemove} />
        </View>
      </View>
    </View>
  );
}

interface SmallButtonProps {
  image: ImageSourcePropType;
  text: string;
  onPress: () => void;
}

const SmallButton = ({image, text, onPress}: SmallButtonProps) => (
  <TouchButton changeOpacity onPress={onPress} style={styles.button}>
    <Image source={image} />
    <Text style={styles.buttonText}>{text}</Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  cards: {paddingTop: NAV_BAR_HEIGHT + 12, paddingBottom: 20, gap: 12},
  card: {paddingTop: 14, paddingHorizontal: 15, gap: 6, backgroundColor: Colors.white},
  line: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 10},
  time: {flexShrink: 1, fontSize: Sizes.font13, lineHeight: 18, color: Colors.text75},
  mark: {fontSize: Sizes.font12, lineHeight: 18, color: Colors.mainColor},
  school: {marginBottom: 8, fontSize: Sizes.font16, lineHeight: 22, color: Colors.mainTextColor},
  pair: {flexDirection: 'row', gap: 20},
  button: {minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 6},
  buttonText: {fontSize: Sizes.font13, color: Colors.text75},
  add: {
    minHeight: 50 + PAGE_PADDING_BOTTOM,
    paddingBottom: PAGE_PADDING_BOTTOM,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.mainColor,
  },
  addText: {fontSize: Sizes.font16, color: Colors.white},
});
