let active = 0;

/** The home tab that is showing, 0 to 4. */
export const getActiveTab = () => active;

/** Only records which home tab is showing. To show another tab, call `open` with the tab's key. */
export const setActiveTab = (index: number) => {
  active = index;
};
