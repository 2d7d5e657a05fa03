import {memo, type ReactNode} from 'react';
import {View, type ViewProps} from 'react-native';
import {OutOfSight} from '../lists/restingLists';

interface TabPageProps extends ViewProps {
  shouldUpdate: boolean;
}

/** A page that isn't drawn again with its owner while nobody sees it. */
export const TabPage = ({shouldUpdate, children, ...props}: TabPageProps) => (
  <View {...props}>
    <OutOfSight value={!shouldUpdate}>
      <Content shouldUpdate={shouldUpdate}>{children}</Content>
    </OutOfSight>
  </View>
);

const Content = memo(
  ({children}: {shouldUpdate: boolean; children?: ReactNode}) => children,
  (_, next) => !next.shouldUpdate,
);
