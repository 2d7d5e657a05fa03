let active = 0;

/** The home tab that is showing, 0 to 4. */
export const getActiveTab = () => active;

export const setActiveTab = (index: number) => {
  active = index;
};
