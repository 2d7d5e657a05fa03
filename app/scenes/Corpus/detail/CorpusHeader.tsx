import {StyleSheet, Text, View} from 'react-native';
import {RightDivider} from '@/app/components/Divider';
import {TouchButton} from '@/app/components/TouchButton';
import {WordsWithLinks} from '@/app/components/WordsWithLinks';
import {Colors, Sizes} from '@/app/constants/Theme';
import {collapseEmptyLines} from '@/app/services/CommonUtils';
import type {CorpusDetailProps} from '../corpusProps';
import {dateRangeOf} from '../weeks';
import {handleWatchWriteArticle} from './openPublishers';

interface HeaderTexts {
  title: string;
  desc?: string;
  articles?: number;
  writers?: number;
  days?: string;
}

/** Reserves the height of a line that isn't loaded yet. */
const BLANK = ' ';

function textsOf({corpusType, data, corpus}: CorpusDetailProps): HeaderTexts {
  if (corpusType === 'weeklyCorpus') {
    const {month = '', week = '', articleCount, creatorCount} = data ?? {};
    return {
      title: `${month}月第${week}周作文集`,
      articles: articleCount,
      writers: creatorCount,
      days: dateRangeOf(data ?? {}),
    };
  }
  const {name = '', desc, articleCnt, contributors} = corpus ?? {};
  if (!name) return {title: BLANK, desc: BLANK};
  return {title: `#${name}`, desc, articles: articleCnt, writers: contributors?.length};
}

export function CorpusHeader(page: CorpusDetailProps) {
  const {title, desc, articles = 0, writers = 0, days} = textsOf(page);
  const counts = title === BLANK ? BLANK : `文章数 ${Math.max(articles, 0)} · 发文人数 ${writers} `;
  return (
    <View style={styles.header}>
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        {desc && (
          <Text style={styles.desc}>
            <WordsWithLinks text={collapseEmptyLines(desc)} linkStyle={styles.address} />
          </Text>
        )}
        <Text style={styles.counts}>{counts}</Text>
        {days && <Text style={styles.counts}>{days}</Text>}
      </View>
      <RightDivider />
      <TouchButton changeOpacity onPress={() => handleWatchWriteArticle(page)} style={styles.link}>
        <Text style={styles.linkText}>查看发文用户</Text>
      </TouchButton>
    </View>
  );
}

const styles = StyleSheet.create({
  header: {marginBottom: 10, backgroundColor: Colors.white},
  texts: {gap: 8, paddingHorizontal: 15, paddingVertical: 16},
  title: {fontSize: Sizes.font18, lineHeight: 25, fontWeight: 'bold', color: Colors.mainTextColor},
  desc: {fontSize: Sizes.font14, lineHeight: 21, color: Colors.text75},
  address: {color: Colors.text81f0},
  counts: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text96},
  link: {minHeight: 44, alignItems: 'center', justifyContent: 'center'},
  linkText: {fontSize: Sizes.font14, color: Colors.mainColor},
});
