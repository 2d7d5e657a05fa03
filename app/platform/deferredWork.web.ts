import {InteractionManager} from 'react-native';

/**
 * Browsers put off what can wait until nothing else happens. On a slow machine that is never while something moves, and
 * lists would stay blank below their first rows.
 */
export const keepDeferredWorkGoing = () => InteractionManager.setDeadline(16);
