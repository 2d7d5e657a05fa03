import {type ComponentType, useState} from 'react';
import {SafeAreaListener} from 'react-native-safe-area-context';
import {screen} from './screen';
// else the launch picture would go as soon as there is something to measure
import './splash';

/**
 * Waits until the system says what it covers of the page: what is loaded then lays itself out by that, once for the
 * whole run. Android often knows it only when something is drawn.
 */
export function FirstInsets({load}: {load: () => ComponentType}) {
  const [Loaded, show] = useState<ComponentType>();
  if (Loaded) return <Loaded />;
  return (
    <SafeAreaListener
      onChange={({insets}) => {
        screen.insets = insets;
        const component = load();
        show(() => component);
      }}
    />
  );
}
