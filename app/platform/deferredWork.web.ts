import {InteractionManager} from 'react-native';

/**
 * Browsers delay deferred work until the page is idle. On a slow machine it never is during an animation, and lists
 * would stay blank below their first rows.
 */
export const keepDeferredWorkGoing = () => InteractionManager.setDeadline(16);
