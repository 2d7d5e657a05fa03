import {render} from '@testing-library/react-native';
import {type ReactElement, type Ref, useState} from 'react';
import {SwipePages} from '@/app/components/tabs/SwipePages';
import {InputField} from './form/InputField';
import {PageContent} from './lists/PageContent';
import {RefreshListView} from './lists/RefreshListView';
import {RefreshScrollView} from './lists/RefreshScrollView';
import {ActionSheetMenu} from './menus/ActionSheetMenu';
import {BubbleGuide} from './overlays/BubbleGuide';
import {ModalBox} from './overlays/ModalBox';
import {ImageSheet} from './pictures/ImageSheet';
import {TouchButton} from './TouchButton';

const nothing = () => undefined;

const widgets: Record<string, (ref: Ref<any>) => ReactElement> = {
  ActionSheetMenu: ref => <ActionSheetMenu ref={ref} buttonTexts={['取消']} />,
  BubbleGuide: ref => <BubbleGuide ref={ref} />,
  ImageSheet: ref => <ImageSheet ref={ref} callback={nothing} />,
  InputField: ref => <InputField ref={ref} />,
  ModalBox: ref => <ModalBox ref={ref} isOpen />,
  PageContent: ref => <PageContent ref={ref} pageConfig={{}} disableFetchDatas />,
  RefreshListView: ref => <RefreshListView ref={ref} data={[]} renderItem={nothing as any} />,
  RefreshScrollView: ref => <RefreshScrollView ref={ref} />,
  SwipePages: ref => <SwipePages ref={ref} renderTabBar={nothing} />,
  TouchButton: ref => <TouchButton ref={ref} />,
};

const kept: unknown[] = [];

function Page({name}: {name: string}) {
  const [handle, keep] = useState<unknown>();
  kept.push(handle);
  return widgets[name](keep);
}

test.each(Object.keys(widgets))('a page can keep the handle of %s in its state without re-rendering for ever', name => {
  kept.length = 0;
  const {rerender} = render(<Page name={name} />);
  rerender(<Page name={name} />);
  expect(kept).toEqual([undefined, expect.any(Object), kept[1]]);
});
