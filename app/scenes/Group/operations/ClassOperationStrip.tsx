import {useState} from 'react';
import {Image, type ImageSourcePropType, ScrollView, StyleSheet, Text, View} from 'react-native';
import {showToast} from '@/app/components/overlays/Toast';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {HandInHomework, LayoutHomework, MemberManagementGroup, MyHomework, ReviewHomework} from '@/app/img';
import {open} from '@/app/router';
import {ClassSiteWorkGuide} from './ClassSiteWorkGuide';
import type {OperationProps} from './GroupOperations';

interface ClassOperationStripProps extends OperationProps {
  showContributeSheet: () => void;
}

/** The homework buttons of a class. For its admins, buttons to manage the class come first. */
export function ClassOperationStrip({showContributeSheet, ...props}: ClassOperationStripProps) {
  const [isShow, setShow] = useState(true);
  const {site, group, groupId, penName, activeUserId, isGroupMember, isGroupAdmin, isSysAdmin} = props;
  const forMembers = (act: () => void) => () =>
    isGroupMember ? act() : showToast({text: '需要加入班级才可以交作业哟！'});

  const handleSubmitWork = forMembers(showContributeSheet);
  const handleToMyWork = forMembers(() => {
    setShow(false);
    open('MY_CLASS_HOMEWORK_VIEW', {groupId, group, penName, activeUserId, handleSubmitWork});
  });
  const homework = (
    <View style={styles.row}>
      <StripButton text="提交作业" icon={HandInHomework} event="班级-点击交作业" onPress={handleSubmitWork} />
      <StripButton text="我的作业" icon={MyHomework} event="班级-点击我的作业" onPress={handleToMyWork} />
    </View>
  );
  if (!isGroupAdmin) {
    return (
      <View style={styles.strip}>
        {homework}
        <ClassSiteWorkGuide isShow={isShow && Boolean(isGroupMember) && !isSysAdmin} />
      </View>
    );
  }

  const handleToClassWorkReview = () => site.id && open('CLASS_WORK_REVIEW_VIEW', props);
  const handleAssignment = () => site.id && open('ASSIGNMENT_VIEW', props);
  const handleMemberManage = () => site.id && open('CLASS_MEMBERS', {groupId: site.id});
  return (
    <View style={styles.strip}>
      <TwoPages>
        <View style={[styles.row, styles.spread]}>
          <StripButton
            text="作业批阅"
            icon={ReviewHomework}
            event="班级-点击作业批阅"
            onPress={handleToClassWorkReview}
          />
          <StripButton text="作业布置" icon={LayoutHomework} event="班级-点击布置作业" onPress={handleAssignment} />
          <StripButton text="成员管理" icon={MemberManagementGroup} onPress={handleMemberManage} />
        </View>
        {homework}
      </TwoPages>
    </View>
  );
}

function TwoPages({children}: {children: React.ReactNode}) {
  const [indicator, setIndicator] = useState<'page1' | 'page2'>('page1');
  return (
    <>
      <ScrollView
        horizontal
        pagingEnabled
        bounces={false}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({nativeEvent}) => setIndicator(nativeEvent.contentOffset.x >= PAGE_WIDTH / 2 ? 'page2' : 'page1')}
      >
        {children}
      </ScrollView>
      <View style={styles.dots}>
        {(['page1', 'page2'] as const).map(page => (
          <View key={page} style={[styles.dot, page === indicator && styles.current]} />
        ))}
      </View>
    </>
  );
}

interface StripButtonProps {
  text: string;
  icon: ImageSourcePropType;
  event?: string;
  onPress: () => unknown;
}

const StripButton = ({text, icon, event, onPress}: StripButtonProps) => (
  <TouchButton
    changeOpacity
    customAnalPayload={event ? {event} : undefined}
    onPress={() => void onPress()}
    style={styles.button}
  >
    <Image source={icon} style={styles.icon} />
    <Text style={styles.text}>{text}</Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  strip: {borderTopWidth: 12, borderTopColor: Colors.bgColor, backgroundColor: Colors.white},
  row: {width: PAGE_WIDTH, height: 94, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 78},
  spread: {justifyContent: 'space-evenly', gap: 0},
  button: {minWidth: 60, alignItems: 'center', gap: 6},
  icon: {width: 40, height: 40, borderRadius: 20},
  text: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.mainTextColor},
  dots: {flexDirection: 'row', justifyContent: 'center', gap: 6, paddingBottom: 10},
  dot: {width: 5, height: 5, borderRadius: 2.5, backgroundColor: 'rgba(200, 200, 200, 0.4)'},
  current: {backgroundColor: Colors.BrColorC8},
});
