import {type Ref, useState} from 'react';
import {StyleSheet, Text} from 'react-native';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {useHandle} from '@/app/components/useHandle';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import {CardStrip, type CardStripHandle, StripCard, StripSkeleton} from '../blocks/CardStrip';
import {fetchHotGroupsByType, openTeacher, type PlateTeacher, teacherParams} from './plateTeachers';

interface RecommendTeacherListProps {
  /** The plate's id. */
  groupId: string;
  /** Shows placeholders until the teachers have loaded. */
  isAwaited: boolean;
  from?: unknown;
  ref?: Ref<CardStripHandle>;
}

/** The first teachers that a plate recommends, with a link to all of them. */
export function RecommendTeacherList({groupId, isAwaited, from, ref}: RecommendTeacherListProps) {
  const [datas, setDatas] = useState<readonly PlateTeacher[]>([]);
  useHandle(ref, {
    async refreshDatas() {
      const asked = {pagingMode: 'pageLoad', limit: 5, ...teacherParams(groupId)} as const;
      const answer = await outcome(fetchHotGroupsByType, asked);
      if (answer.ok) setDatas(answer.value.datas);
    },
  });
  if (!datas.length) return isAwaited && <StripSkeleton height={HEIGHT} cardWidth={WIDTH} />;
  return (
    <CardStrip
      title="推荐名师"
      height={HEIGHT}
      moreAnalPayload={{event: '发现-点击名师工作室查看更多按钮'}}
      onMore={() => open('PLATE_RECOMMEND_TEACHER', {groupId})}
    >
      {datas.map((teacher, index) => (
        <StripCard
          key={teacher.objectId ?? index}
          width={WIDTH}
          height={187}
          style={styles.card}
          customAnalPayload={{event: '发现-点击名师工作室卡片'}}
          onPress={() => openTeacher(teacher, from)}
        >
          <RoundAvatar person={teacher} gender={teacher.gender ?? 0} size={60} />
          <Text numberOfLines={1} style={styles.name}>
            {teacher.nickname}
          </Text>
          <Text numberOfLines={3} style={styles.intro}>
            {teacher.detail.desc}
          </Text>
        </StripCard>
      ))}
    </CardStrip>
  );
}

const HEIGHT = 221;
const WIDTH = 145;

const styles = StyleSheet.create({
  card: {alignItems: 'center', padding: 12},
  name: {
    marginTop: 10,
    marginBottom: 6,
    fontSize: Sizes.font15,
    lineHeight: 21,
    fontWeight: 'bold',
    textAlign: 'center',
    color: Colors.mainTextColor,
  },
  intro: {textAlign: 'center', fontSize: Sizes.font12, lineHeight: 18, color: Colors.text75},
});
