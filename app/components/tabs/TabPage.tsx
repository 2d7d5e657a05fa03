import {memo, type ReactNode} from 'react';
import {View, type ViewProps} from 'react-native';
import {HiddenContext} from '../lists/hiddenLists';

interface TabPageProps extends ViewProps {
  shouldUpdate: boolean;
}

/** A page that doesn't re-render with its owner while it is hidden. */
export const TabPage = ({shouldUpdate, children, ...props}: TabPageProps) => (
  <View {...props}>
    <HiddenContext value={!shouldUpdate}>
      <Content shouldUpdate={shouldUpdate}>{children}</Content>
    </HiddenContext>
  </View>
);

const Content = memo(
  ({children}: {shouldUpdate: boolean; children?: ReactNode}) => children,
  (_, next) => !next.shouldUpdate,
);
