import {StyleSheet, Text, View} from 'react-native';
import {atLeastZero} from '@/app/cells/groups/GroupRow';
import {hideGuide, showGuidance} from '@/app/components/overlays/DialogManager';
import {RollingNumber} from '@/app/components/rows/RollingNumber';
import {TouchButton} from '@/app/components/TouchButton';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {HELP_ARTICLES} from '@/app/environment';
import {open} from '@/app/router';

interface CampusMonthProps {
  /** Missing until the figures are loaded. */
  monthly?: {articCnt?: number; activeMembCnt?: number; livenessRank?: number};
}

const LIVENESS = [
  '学校/班级的活跃度是其成员在平',
  '台上获得积分高低的综合体现,',
  '每个用户的积分都会影响其所',
  '      在学校/班级的活跃度。',
];

function openArticle() {
  hideGuide();
  open('FEED_DETAIL', {
    feedId: HELP_ARTICLES.liveness,
    feedType: 'article',
    from: calcuStatFromParam('feed', {source: 'schoolDetail', subSource: '', objectId: ''}),
  });
}

const ArticleLink = () => (
  <TouchButton changeOpacity onPress={openArticle}>
    <Text style={styles.link}>查看详细说明 »</Text>
  </TouchButton>
);

const explainLiveness = () =>
  showGuidance({
    guidanceType: 'noImage',
    nextText: '我知道了',
    guidanceText: `${LIVENESS.join('\n')}\n\n`,
    otherLinkText: () => <ArticleLink />,
  });

export function CampusMonth({monthly}: CampusMonthProps) {
  const columns = [
    ['本月发文', monthly?.articCnt],
    ['本月活跃成员', monthly?.activeMembCnt],
    ['本月排名', monthly?.livenessRank],
  ] as const;
  return (
    <TouchButton changeOpacity onPress={explainLiveness} style={styles.row}>
      {columns.map(([label, value]) => (
        <View key={label} style={styles.column}>
          <View style={styles.place}>
            {monthly && <RollingNumber value={atLeastZero(value)} height={HEIGHT} style={styles.number} />}
          </View>
          <Text style={styles.label}>{label}</Text>
        </View>
      ))}
    </TouchButton>
  );
}

const HEIGHT = 26;

const styles = StyleSheet.create({
  row: {flexDirection: 'row', justifyContent: 'space-around', paddingVertical: 14},
  column: {flex: 1, alignItems: 'center', gap: 4},
  place: {minHeight: HEIGHT},
  number: {fontSize: Sizes.font20, lineHeight: HEIGHT, fontWeight: 'bold', color: Colors.mainTextColor},
  label: {fontSize: Sizes.font12, color: Colors.text75},
  link: {fontSize: Sizes.font16, color: Colors.mainColor},
});
