import {useRef, useState} from 'react';
import {Linking, StyleSheet, Text, View} from 'react-native';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {Colors, Sizes} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import {open, useScene} from '@/app/router';
import type {LocationInfo} from '@/app/services/location';
import type {SchoolListProps} from './SchoolListView';

interface LocationCallbacks {
  onFound: (names: {province: string; city: string; country: string}) => void;
  showHotSchools: () => void;
}

const UNKNOWN = '无法获取您当前的位置';
const FAILED = {text: UNKNOWN, button: '重新定位'};

/** Does nothing in browsers, which have no settings to open. */
const openSettings = async () => {
  try {
    await Linking.openSettings();
  } catch {
    // the dialog already says where the settings are
  }
};

const Advice = () => (
  <View style={styles.advice}>
    <Text style={styles.text}>无法获取你当前的位置</Text>
    <Text style={styles.small}>请检查网络是否连接正常</Text>
    <Text style={styles.small}>{'或检查是否已开启定位权限\n前往系统设置开启服务'}</Text>
  </View>
);

/** The location of the device, so that the list can start with the schools nearby. */
export function useDeviceLocation(
  {locationInfo, getLocationInfo, containerStyle}: SchoolListProps,
  callbacks: LocationCallbacks,
) {
  const {isShowing} = useScene();
  const [bar, setBar] = useState({text: '获取当前位置中...', button: ''});
  // counts requests: a late location must not replace an area that the user has chosen meanwhile
  const requestNumber = useRef(0);
  // a late location must not replace the results of a search, either
  const hasSearched = useRef(false);

  function found(place: Partial<LocationInfo>) {
    const {province = '', city = '', district = ''} = place;
    setBar({text: province + city + district, button: '当前位置'});
    if (!hasSearched.current) callbacks.onFound({province, city, country: district});
  }

  function fail() {
    setBar(FAILED);
    const chooseByHand = {cancelText: '手动选择', onCancel: () => open('PROVINCE_VIEW', {containerStyle})};
    if (osName === 'ios') {
      showDialog({
        ...chooseByHand,
        headerText: '小提示',
        bodyText: '请在设置>隐私>定位服务中\n开启定位服务',
        confirmText: '去开启',
        onConfirm: openSettings,
      });
    } else
      showDialog({
        ...chooseByHand,
        headerText: '小提示',
        bodyView: () => <Advice />,
        confirmText: '确认',
        onConfirm: () => undefined,
      });
  }

  async function locate() {
    const asked = ++requestNumber.current;
    const place = await getLocationInfo().catch(() => undefined);
    if (asked !== requestNumber.current) return;
    if (place) found(place);
    // the dialog must not show over another page
    else if (isShowing()) fail();
    else setBar(FAILED);
  }

  return {
    ...bar,
    isUnknown: bar.text === UNKNOWN,
    /** On Android the app has requested the location at its start, so a missing `locationInfo` means a failure. */
    begin() {
      if (locationInfo) return found(locationInfo);
      callbacks.showHotSchools();
      if (osName === 'ios') locate();
      else fail();
    },
    retry() {
      hasSearched.current = false;
      if (bar.button === '当前位置' && locationInfo) found(locationInfo);
      else locate();
    },
    /** Called when the user searches by name. */
    keepResults() {
      hasSearched.current = true;
    },
    showChosenArea(text = '') {
      requestNumber.current += 1;
      setBar(({button}) => ({text, button}));
    },
  };
}

const styles = StyleSheet.create({
  advice: {alignItems: 'center', gap: 6},
  text: {fontSize: Sizes.font15, lineHeight: 21, textAlign: 'center', color: Colors.mainTextColor},
  small: {fontSize: Sizes.font12, lineHeight: 18, textAlign: 'center', color: Colors.text96},
});
