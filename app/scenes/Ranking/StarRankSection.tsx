import {memo} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {FollowButton} from '@/app/cells/parts/FollowButton';
import {LabelCountPairs} from '@/app/cells/parts/LabelCountPairs';
import {profileOpener} from '@/app/cells/people/PersonRow';
import {TaggedName} from '@/app/cells/people/TaggedName';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {Colors, Sizes} from '@/app/constants/Theme';
import {getTypeOrAllInfo} from '@/app/constants/userTypes';
import {Crown, IconwexastarBg} from '@/app/img';
import {open} from '@/app/router';
import {transformBigNum} from '@/app/services/CommonUtils';
import type {StarAuthor} from '@/app/services/rankBoard';
import {RankSection, type SectionProps} from './RankSection';
import {StarAvatar} from './StarAvatar';

/** The current star author. */
export function StarRankSection({rankData, data = []}: SectionProps<StarAuthor>) {
  const [star] = data;
  if (!star) return null;
  return (
    <RankSection rankData={rankData} moreText="查看往期" onMore={() => open('STAR_LIST')}>
      <StarRankCard star={star} />
    </RankSection>
  );
}

const StarRankCard = memo(function StarRankCard({star}: {star: StarAuthor}) {
  const {starUserInfo: userInfo = {}, starUserDetailInfo: userDetail = {}} = star;
  const {id: userId, nickname, type} = userInfo;
  const {articleCount = 0, wordCount = 0, reviewWordCount = 0, likeDegree} = userDetail;
  const school = getTypeOrAllInfo(userDetail, type);
  const from = {source: 'ranking', subSource: 'wexaStar', objectId: userId};
  const press = profileOpener(userId, from, {userInfo, userDetail});
  return (
    <View>
      <Image source={IconwexastarBg} style={styles.background} />
      <TouchRow
        changeOpacity
        analPayload={{code: 20301, event: '排行榜-浏览WEXA之星'}}
        onPress={press}
        style={styles.card}
      >
        <StarAvatar star={star} size={64} crown={Crown} onPress={press} />
        <RowBody style={styles.texts}>
          <View style={styles.besideButton}>
            <TaggedName nickname={nickname} type={type} />
            {Boolean(school) && (
              <Text numberOfLines={1} style={styles.school}>
                {school}
              </Text>
            )}
          </View>
          <LabelCountPairs
            labelCntPairs={[
              {label: '作品', count: transformBigNum(Math.max(0, articleCount))},
              {label: '字数', count: transformBigNum(Math.max(0, wordCount + reviewWordCount))},
              {label: '喜欢度', count: transformBigNum(likeDegree)},
            ]}
          />
        </RowBody>
        <FollowButton followeeId={userId} isSingle showType="image" buttonStyle={styles.button} />
      </TouchRow>
    </View>
  );
});

const styles = StyleSheet.create({
  background: {position: 'absolute', bottom: 0, width: PAGE_WIDTH, height: (PAGE_WIDTH / 150) * 13},
  card: {minHeight: 110, flexDirection: 'row', alignItems: 'center', gap: 14, paddingHorizontal: 15},
  texts: {flex: 1, gap: 4},
  // only these lines leave room for the button: the numbers below them need the whole width
  besideButton: {minHeight: 42, justifyContent: 'center', gap: 4, paddingRight: 85},
  button: {position: 'absolute', top: 28, right: 15},
  school: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
});
