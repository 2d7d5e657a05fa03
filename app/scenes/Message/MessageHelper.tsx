import {useEffect, useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {EmptyView} from '@/app/components/lists/EmptyView';
import {NavBar} from '@/app/components/NavBar';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {NAV_BAR_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RedDot} from '@/app/components/RedDot';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {setBadge} from '@/app/platform/push';
import {open} from '@/app/router';
import {
  ConvListContainer,
  TotalMessageContainer,
  type TotalMessageProvidedProps,
} from '@/packages/messaging/containers/messageContainers';
import {NotificationContainer} from '@/packages/messaging/containers/notificationContainers';
import {conversationTypes} from '@/packages/messaging/MessengerConstants';
import {ConversationListView} from './ConversationListView';
import {NotificationIndexView} from './NotificationIndexView';

function MessageTabView(props: TotalMessageProvidedProps) {
  const {activeUser, messageCnt, notifyCnt, siteNotifyCnt, initMessenger, clearAllUnread} = props;
  const [selectIndex, select] = useState(0);
  // after an app start the realtime connection opens with a delay, but this page needs it now
  useEffect(() => {
    if (activeUser) initMessenger();
  }, [activeUser, initMessenger]);
  const labels = [
    {name: '通知', hasNews: notifyCnt + siteNotifyCnt > 0, isEnabled: true},
    {name: '私信', hasNews: messageCnt > 0, isEnabled: Boolean(activeUser)},
  ];

  const askToClear = () =>
    showDialog({
      headerText: '确认清除所有的未读消息？',
      bodyText: '特别提示，组内消息无法真正已读，下次启动依然会存在',
      backdropPressToClose: false,
      onConfirm: () => {
        clearAllUnread();
        setBadge(0);
      },
    });

  return (
    <View style={styles.page}>
      <View style={styles.content}>
        <TabContent isSignedIn={Boolean(activeUser)} index={selectIndex} />
      </View>
      <NavBar
        showLeftImage={false}
        centerView={
          <View style={styles.labels} accessibilityRole="tablist">
            {labels.map(({name, hasNews, isEnabled}, index) => (
              <TouchButton
                key={name}
                accessibilityRole="tab"
                accessibilityLabel={name}
                aria-selected={index === selectIndex}
                disabled={!isEnabled}
                onPress={() => select(index)}
                style={styles.label}
              >
                <View>
                  <Text style={[styles.name, index === selectIndex && styles.chosen]}>{name}</Text>
                  {hasNews && <RedDot style={styles.dot} />}
                </View>
                {index === selectIndex && <View style={styles.bar} />}
              </TouchButton>
            ))}
          </View>
        }
        rightView={
          <TouchButton
            onLongPress={activeUser ? askToClear : undefined}
            accessibilityLabel="清除未读消息"
            style={styles.hidden}
          />
        }
      />
    </View>
  );
}

function TabContent({isSignedIn, index}: {isSignedIn: boolean; index: number}) {
  if (!isSignedIn) {
    return (
      <EmptyView
        emptyType="DEFAULT_NO_CONTENT"
        desc={'还没有登录\n看不到小伙伴的通知哦 '}
        containerStyle={styles.empty}
        showEmptyBtn
        emptyBtnText="去登录"
        emptyBtnClick={() => open('LOGIN_VIEW')}
        emptyBtnStyle={styles.login}
        emptyBtnTextStyle={styles.loginText}
      />
    );
  }
  if (!index) return <NotificationContainer component={NotificationIndexView} />;
  return <ConvListContainer convType={conversationTypes.CONV_NORMAL} component={ConversationListView} />;
}

const MessageHelper = () => <TotalMessageContainer component={MessageTabView} />;
export default MessageHelper;

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  content: {flex: 1, marginTop: NAV_BAR_HEIGHT},
  labels: {flexDirection: 'row'},
  label: {width: 85, height: 44, alignItems: 'center', justifyContent: 'center'},
  name: {fontSize: Sizes.font16, color: Colors.text75},
  chosen: {fontWeight: 'bold', color: Colors.mainColor},
  dot: {top: 0, right: -8},
  bar: {position: 'absolute', bottom: 3, width: 20, height: 3, borderRadius: 1.5, backgroundColor: Colors.mainColor},
  hidden: {width: 50, height: 30},
  empty: {flex: 1, justifyContent: 'center', paddingTop: 0},
  login: {
    width: PAGE_WIDTH - 70,
    height: 44,
    marginTop: 20,
    borderWidth: 0,
    borderRadius: 22,
    backgroundColor: Colors.mainColor,
  },
  loginText: {fontSize: Sizes.font16, color: Colors.white},
});
