import {StyleSheet, Text, View} from 'react-native';
import {useSelector} from 'react-redux';
import {atLeastZero, GroupRow} from '@/app/cells/groups/GroupRow';
import {TouchButton, type TouchButtonHandle} from '@/app/components/TouchButton';
import {CLASS_SITE} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {FoundGroup} from '@/packages/common/contract/groupShapes';
import type {RootState} from '@/packages/common/state';
import {isGroupMember} from '@/packages/content/model/group/selectors';
import {activeUserId} from '@/packages/user/selectors/session';

interface ClassSiteApplyCellProps {
  row: FoundGroup;
  keyword: string;
  isJoined: boolean;
  /** The user has applied to join since this page opened. */
  isApplied: boolean;
  isLastRow: boolean;
  addClassSite: (groupId: string, button: TouchButtonHandle) => void;
  openClass: (groupId: string) => void;
}

export function ClassSiteApplyCell({row, keyword, isLastRow, openClass, ...standing}: ClassSiteApplyCellProps) {
  const {id, articleCnt, memberCnt} = row;
  return (
    <GroupRow
      group={{...row, subType: CLASS_SITE}}
      searchKey={keyword}
      counts={`${atLeastZero(articleCnt)}篇作品 · ${atLeastZero(memberCnt)}名成员`}
      hasNoDesc
      hasPlaceholder
      hasNoDivider={isLastRow}
      right={<ApplyButton row={row} {...standing} />}
      onPress={() => openClass(id)}
    />
  );
}

type ApplyButtonProps = Pick<ClassSiteApplyCellProps, 'row' | 'isJoined' | 'isApplied' | 'addClassSite'>;

function ApplyButton({row, isApplied, addClassSite, ...props}: ApplyButtonProps) {
  // the user may have joined with an invite code meanwhile
  const isMember = useSelector((state: RootState) => isGroupMember(state, row.id, activeUserId(state)));
  const isJoined = props.isJoined || isMember;
  if (isJoined || isApplied || row.applyStatus === 'approving') {
    return (
      <View style={[styles.button, styles.done]}>
        <Text style={styles.doneText}>{isJoined ? '已加入' : '已申请'}</Text>
      </View>
    );
  }
  return (
    <TouchButton changeOpacity hitSlop={8} onPress={button => addClassSite(row.id, button)} style={styles.button}>
      <Text style={styles.text}>申请加入</Text>
    </TouchButton>
  );
}

const styles = StyleSheet.create({
  button: {
    width: 73,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: Colors.text81f0,
    borderRadius: 4,
  },
  done: {borderColor: Colors.bgF2, backgroundColor: Colors.bgF2},
  text: {fontSize: Sizes.font13, color: Colors.text81f0},
  doneText: {fontSize: Sizes.font13, color: Colors.text96},
});
