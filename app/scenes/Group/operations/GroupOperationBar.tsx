import type {Ref} from 'react';
import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {atLeastZero} from '@/app/cells/groups/GroupRow';
import {TouchButton, type TouchButtonProps} from '@/app/components/TouchButton';
import {useHandle} from '@/app/components/useHandle';
import {useSinglePress} from '@/app/components/useSinglePress';
import {CLASS_SITE} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ClassDetailFollow, Follow, Following} from '@/app/img';
import {ClassOperationStrip} from './ClassOperationStrip';
import {GroupOperations, mayContribute, type OperationProps} from './GroupOperations';
import {type JoinApplication, useJoinApplication} from './useJoinApplication';

export interface GroupOperationBarHandle {
  /** Lets the user choose how to join a class: by a request or with its invite code. */
  handleChooseClassJoinOperation(): void;
  /** Reloads the status of the user's request to join. */
  refreshDatas(): Promise<void>;
}

interface GroupOperationBarProps extends OperationProps {
  ref?: Ref<GroupOperationBarHandle>;
}

type Operations = ReturnType<typeof GroupOperations>;

/** The buttons of a group's page: follow, contribute, join, homework. */
export function GroupOperationBar({ref, ...props}: GroupOperationBarProps) {
  const application = useJoinApplication(props);
  const operations = GroupOperations(props, application);
  const {handleChooseClassJoinOperation, showContributeSheet} = operations;
  const handleFollowThisGroup = useSinglePress(operations.handleFollowThisGroup);
  useHandle(ref, {handleChooseClassJoinOperation, refreshDatas: application.refresh});
  if ((props.groupType || props.group.subType) !== CLASS_SITE) {
    return <View style={styles.row}>{renderColumnFollwerView(props, {...operations, handleFollowThisGroup})}</View>;
  }
  return (
    <>
      {!props.isGroupMember && <View style={styles.row}>{renderClassSiteJoinView(application, operations)}</View>}
      <ClassOperationStrip {...props} showContributeSheet={showContributeSheet} />
    </>
  );
}

function renderClassSiteJoinView({applyStatus, button}: JoinApplication, operations: Operations) {
  if (applyStatus === undefined) return null;
  return applyStatus === 'approving' ? (
    // without a key, React would reuse the button "申请加入", whose spinner `button` could no longer stop
    <BarButton key="applied" text="已申请" icon={Following} look="done" />
  ) : (
    <BarButton
      ref={button}
      text="申请加入"
      icon={ClassDetailFollow}
      look="full"
      onPress={() => operations.handleChooseClassJoinOperation()}
    />
  );
}

type ColumnOperations = Pick<Operations, 'handleToContribute'> & {handleFollowThisGroup: TouchButtonProps['onPress']};

function renderColumnFollwerView(props: OperationProps, operations: ColumnOperations) {
  const isFollowed = props.hasFollowed || props.isGroupOwner;
  return (
    <>
      <BarButton
        text={`${isFollowed ? '已关注' : '关注'} | ${atLeastZero(props.group.followerCount)}`}
        icon={isFollowed ? Following : Follow}
        look={isFollowed ? 'done' : 'open'}
        onPress={operations.handleFollowThisGroup}
      />
      <BarButton
        text="投稿"
        look={mayContribute(props) ? 'full' : 'pale'}
        onPress={() => operations.handleToContribute()}
      />
    </>
  );
}

interface BarButtonProps extends Pick<TouchButtonProps, 'onPress' | 'ref'> {
  text: string;
  icon?: ImageSourcePropType;
  look: 'open' | 'full' | 'pale' | 'done';
}

const BarButton = ({text, icon, look, ...press}: BarButtonProps) => (
  <TouchButton changeOpacity {...press} style={[styles.button, styles[look]]}>
    {icon && <Image source={icon} />}
    <Text numberOfLines={1} style={[styles.text, {color: textColors[look]}]}>
      {text}
    </Text>
  </TouchButton>
);

const textColors = {open: Colors.text81f0, full: Colors.white, pale: Colors.white, done: Colors.text96};

const styles = StyleSheet.create({
  row: {height: 61, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 15},
  button: {
    minWidth: 107,
    height: 32,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 8,
    borderWidth: 1,
    borderRadius: 2,
  },
  open: {borderColor: Colors.text81f0},
  full: {borderColor: Colors.text81f0, backgroundColor: Colors.text81f0},
  pale: {borderColor: Colors.disableBtnBg, backgroundColor: Colors.disableBtnBg},
  done: {borderColor: Colors.greyEE, backgroundColor: Colors.greyEE},
  text: {fontSize: Sizes.font13},
});
