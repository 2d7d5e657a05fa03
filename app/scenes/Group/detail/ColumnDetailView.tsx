import {useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {FadingNavBar, type FadingNavBarHandle} from '@/app/components/FadingNavBar';
import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {AuditCenterEntry} from '../column/AuditCenterEntry';
import {ColumnContributeBar} from '../column/ColumnContributeBar';
import {ColumnHeaderView} from '../column/ColumnHeaderView';
import {ColumnMemberPreview} from '../column/ColumnMemberPreview';
import {type GroupPageProps, isManagerOf} from '../groupPage';
import {ColumnDetailMixin} from './ColumnDetailMixin';
import {GroupFrame} from './GroupFrame';

// `Colors.mainColor`, the colour of the header, as RGB
const MAIN = [43, 149, 254] as const;

export function ColumnDetailView(props: GroupPageProps) {
  const {groupId, groupType, site, isGroupAdmin, isGroupOwner, isGroupMember, isSysAdmin, verifingCount} = props;
  const [refreshCount, setPulls] = useState(0);
  const bar = useRef<FadingNavBarHandle>(null);
  const isRecognized = site.status === 'recognized';
  const maySet = isSysAdmin || isGroupOwner || (isGroupMember && isGroupAdmin);
  return (
    <GroupFrame
      page={props}
      operations={ColumnDetailMixin}
      hasNoTabs={!isRecognized}
      groundColor={Colors.mainColor}
      groundHeight={10}
      onScrollY={y => bar.current?.setScrollOffset(y)}
      onRefresh={() => setPulls(count => count + 1)}
      head={
        <View style={styles.head}>
          <ColumnHeaderView {...props} />
          <ColumnMemberPreview {...props} refreshCount={refreshCount} />
          {isRecognized && isManagerOf(props) && (
            <AuditCenterEntry groupId={groupId} count={verifingCount} groupName={site.name} groupType={groupType} />
          )}
          <View style={styles.gap} />
        </View>
      }
      foot={<ColumnContributeBar {...props} />}
      bar={
        <FadingNavBar
          ref={bar}
          color={MAIN}
          fadeLength={100}
          name={site.name}
          onMenu={
            maySet ? () => open('GROUP_SETTING_VIEW', {siteType: site.subType, groupId, isGroupAdmin}) : undefined
          }
        />
      }
    />
  );
}

const styles = StyleSheet.create({
  head: {backgroundColor: Colors.white},
  gap: {height: 15},
});
