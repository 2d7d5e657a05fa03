import {memo, useEffect, useState} from 'react';
import {type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {useBlockPressesOnChange} from '@/app/components/useBlockPressesOnChange';
import {PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {collapseEmptyLines} from '@/app/services/CommonUtils';
import {formatCampusNoticeTime} from '@/app/services/times';
import type {FeedGroupRecord} from '@/packages/common/contract/feeds';
import {getOwnValue} from '@/packages/common/getOwnValue';
import {outcome} from '@/packages/common/outcome';
import {openRecordGroup} from './openRecordGroup';
import {RecordOperations, type RecordStatus} from './RecordOperations';
import {recordTypesConfig} from './recordTypesConfig';

export type ContributeRecordData = Partial<FeedGroupRecord>;

type Operation = (params: any) => unknown;

export interface ContributeRecordProps extends ContributeRecordData {
  data?: ContributeRecordData;
  /** Lets managers recommend the article in the group, and remove it. */
  showOpers?: boolean;
  contributionIntoRecommendation?: Operation;
  deleteContributionByFeedId?: Operation;
  passedProps: {
    feedId?: string;
    index?: number;
    isLastRow?: boolean;
    group?: object;
    /** Called instead of opening the group. */
    itemPress?: () => void;
    fetchContributeRecordStatus?: Operation;
    activeUser?: string;
    isSuperAdmin?: boolean;
    containerStyle?: StyleProp<ViewStyle>;
    buttonStyle?: StyleProp<ViewStyle>;
    itemStyle?: StyleProp<ViewStyle>;
  };
}

/** A group that contains the article. */
export const ContributeRecord = memo((props: ContributeRecordProps) => {
  // in a list the record is the row itself
  const {passedProps, data = props} = props;
  const {groupId, groupSubType = '', groupName, contributeTime} = data;
  const {feedId, itemPress, containerStyle, buttonStyle, itemStyle} = passedProps;
  const isRecommending = groupSubType === PLATE || groupSubType === SPECIAL_COLUMN;
  const {status, ...changing} = useRecordStatus(isRecommending ? groupId : undefined, passedProps);
  // the status adds buttons to this record, which moves the records below
  useBlockPressesOnChange(status.hasPermission !== undefined);
  const message = isRecommending ? status.metadata?.recommendMsg : data.recommendMsg;
  const tag = getOwnValue(recordTypesConfig, groupSubType);
  return (
    <View style={[styles.record, containerStyle]}>
      <TouchButton
        changeUnderlayColor
        underlayColor={Colors.bgColorF5}
        onPress={() => (itemPress ? itemPress() : openRecordGroup(data, feedId))}
        buttonStyle={buttonStyle}
        style={[styles.item, itemStyle]}
      >
        <View style={styles.line}>
          {/* the tag is also rendered without a text, so that the names of all records line up */}
          <View style={[styles.tag, {backgroundColor: tag?.color}]}>
            <Text style={styles.tagText}>{tag?.text}</Text>
          </View>
          <Text numberOfLines={1} style={styles.name}>
            {groupName}
          </Text>
        </View>
        {Boolean(message) && <Text style={styles.message}>{collapseEmptyLines(message)}</Text>}
        <Text style={styles.date}>{`收录于  ${formatCampusNoticeTime(contributeTime)}`}</Text>
      </TouchButton>
      {isRecommending && props.showOpers && status.hasPermission && (
        <RecordOperations cell={props} groupId={groupId} status={status} {...changing} />
      )}
    </View>
  );
});
export default ContributeRecord;

/** Fetches what the signed-in user may do with the article in the group. Nothing is allowed if that fails. */
function useRecordStatus(groupId: string | undefined, passedProps: ContributeRecordProps['passedProps']) {
  const [status, setStatus] = useState<RecordStatus>({});
  const [attempt, setAttempt] = useState(0);
  const {fetchContributeRecordStatus, feedId, activeUser, isSuperAdmin} = passedProps;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new `attempt` repeats the request
  useEffect(() => {
    if (!groupId || !fetchContributeRecordStatus) return;
    let isOld = false;
    outcome(fetchContributeRecordStatus, {isSuperAdmin, feedId, groupId, userId: activeUser}).then(answer => {
      if (answer.ok && !isOld) setStatus(answer.value ?? {});
    });
    return () => {
      isOld = true;
    };
  }, [groupId, fetchContributeRecordStatus, feedId, activeUser, isSuperAdmin, attempt]);
  return {status, setStatus, askAgain: () => setAttempt(last => last + 1)};
}

const styles = StyleSheet.create({
  record: {backgroundColor: Colors.white},
  item: {padding: 15},
  line: {flexDirection: 'row', alignItems: 'center'},
  tag: {minWidth: 30, minHeight: 15, marginRight: 6, alignItems: 'center', justifyContent: 'center', borderRadius: 2},
  tagText: {fontSize: Sizes.font10, lineHeight: 13, color: Colors.white},
  name: {flexShrink: 1, fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
  message: {marginTop: 10, fontSize: Sizes.font13, lineHeight: 20, color: Colors.text75},
  // moves the date to the bottom if the card is higher than its text
  date: {marginTop: 'auto', paddingTop: 10, fontSize: Sizes.font12, color: Colors.text75},
});
