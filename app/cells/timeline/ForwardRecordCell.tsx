import {memo} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {RowBody} from '@/app/components/rows/TouchRow';
import {Colors, Sizes} from '@/app/constants/Theme';
import {timeText} from '@/app/services/times';
import {plain} from '@/packages/common/plain';
import {AtUserText} from '../parts/AtUserText';
import type {Dynamic} from './dynamic';
import {openStatus} from './openDynamic';
import {ReactionRow, UserName} from './ReactionRow';

const ForwardRecordCell = memo(({status = {}, source = {}, passedProps}: Dynamic) => {
  const {id, message, atUsers, createdAt, timelineTypeText = ''} = status;
  const from = passedProps?.from;
  return (
    <ReactionRow user={source} from={from} isLastRow={passedProps?.isLastRow} onPress={() => openStatus(id)}>
      <View style={styles.line}>
        <UserName user={source} from={from} />
        <RowBody label={message || timelineTypeText}>
          <Text style={styles.time}>{timeText(createdAt)}</Text>
        </RowBody>
      </View>
      <AtUserText
        label={message && timelineTypeText && `${timelineTypeText}：`}
        labelStyle={styles.label}
        content={message || timelineTypeText}
        atUsers={plain(atUsers)}
        from={from}
        textStyle={styles.text}
      />
    </ReactionRow>
  );
});
export default ForwardRecordCell;

const styles = StyleSheet.create({
  line: {flexDirection: 'row', alignItems: 'center', gap: 5},
  time: {fontSize: Sizes.font12, lineHeight: 20, color: Colors.text75},
  label: {color: Colors.text75},
  text: {marginTop: 4, fontSize: Sizes.font15, lineHeight: 23, color: Colors.mainTextColor},
});
