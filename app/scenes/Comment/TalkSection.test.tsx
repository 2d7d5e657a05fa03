import {fireEvent, render, screen} from '@testing-library/react-native';
import {AwaitedSection} from './TalkSection';

test('one press asks again for every section that failed, and only for those', () => {
  const asked: string[] = [];
  render(
    <>
      <AwaitedSection hasFailed text="点评" reload={() => void asked.push('点评')} />
      <AwaitedSection hasFailed text="关注的社区" reload={() => void asked.push('关注的社区')} />
      <AwaitedSection hasFailed={false} text="收录至" reload={() => void asked.push('收录至')} />
    </>,
  );
  fireEvent.press(screen.getAllByText('点击重新加载')[0]);
  expect(asked).toEqual(['点评', '关注的社区']);
});
