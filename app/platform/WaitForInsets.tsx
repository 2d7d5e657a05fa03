import {type ComponentType, useState} from 'react';
import {SafeAreaListener} from 'react-native-safe-area-context';
import {screen} from './screen';
// without this import, the splash screen would hide as soon as this component has rendered
import './splash';

/**
 * Loads the app after the system has reported its insets, because modules read the insets once, when they are loaded.
 * Android often reports them only after a first render.
 */
export function WaitForInsets({load}: {load: () => ComponentType}) {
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
