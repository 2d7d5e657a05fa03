import {fireEvent, render, screen} from '@testing-library/react-native';
import {SectionPlaceholder} from './DiscussionSection';

test('one press reloads all sections that failed, and only those', () => {
  const asked: string[] = [];
  render(
    <>
      <SectionPlaceholder hasFailed text="点评" reload={() => void asked.push('点评')} />
      <SectionPlaceholder hasFailed text="关注的社区" reload={() => void asked.push('关注的社区')} />
      <SectionPlaceholder hasFailed={false} text="收录至" reload={() => void asked.push('收录至')} />
    </>,
  );
  fireEvent.press(screen.getAllByText('点击重新加载')[0]);
  expect(asked).toEqual(['点评', '关注的社区']);
});
