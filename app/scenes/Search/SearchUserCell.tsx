import {memo} from 'react';
import {StyleSheet, View} from 'react-native';
import {PersonRow, profileOpener} from '@/app/cells/people/PersonRow';
import {HighlightedText} from '@/app/components/HighlightedText';
import {UserTypeTag} from '@/app/components/UserTypeTag';
import {Colors, Sizes} from '@/app/constants/Theme';
import {getTypeOrAllInfo} from '@/app/constants/userTypes';
import {checkBlankSpace} from '@/app/services/CommonUtils';
import type {FoundUser} from '@/packages/common/contract/profiles';

interface SearchUserCellProps {
  hit: FoundUser;
  searchKey: string;
}

const payload = {code: 20204, event: '全站搜索-浏览用户'};

export const SearchUserCell = memo(({hit, searchKey}: SearchUserCellProps) => {
  const {id, objectId, nickname, type, detail} = hit;
  const userId = id || objectId;
  const isNameless = checkBlankSpace(nickname);
  return (
    <PersonRow
      user={hit}
      size={50}
      name={
        <View style={styles.line}>
          <HighlightedText
            searchKey={isNameless ? '' : searchKey}
            text={isNameless ? '没有名字你要上天啊' : nickname}
            numberOfLines={1}
            style={styles.name}
          />
          <UserTypeTag userType={type} />
        </View>
      }
      line={getTypeOrAllInfo(detail, type)}
      lineStyle={styles.school}
      divider="indented"
      analPayload={payload}
      onPress={profileOpener(userId, {source: 'searchResult', subSource: '', objectId: userId})}
    />
  );
});

const styles = StyleSheet.create({
  line: {flexDirection: 'row', alignItems: 'center', gap: 6},
  name: {flexShrink: 1, fontSize: Sizes.font15, lineHeight: 21, fontWeight: 'bold'},
  school: {fontSize: Sizes.font13, lineHeight: 18, color: Colors.text96},
});
