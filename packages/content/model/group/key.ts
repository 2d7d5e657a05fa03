export const GROUP_REDUCER_KEY = 'group';
