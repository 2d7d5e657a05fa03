import {InteractionManager} from 'react-native';

/**
 * Lets deferred work run during animations. Browsers would delay it until the page is idle, and on a slow machine,
 * lists would stay blank below their first rows.
 */
export const keepDeferredWorkGoing = () => InteractionManager.setDeadline(16);
