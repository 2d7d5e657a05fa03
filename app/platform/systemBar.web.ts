/** A page has no status bar, but the browser's own frame takes the page's theme colour. */
export const systemBar = {
  setHidden: (_hidden: boolean) => undefined,
  setTranslucent: (_translucent: boolean) => undefined,
  setBackgroundColor: (_color: string) => undefined,
  setDarkTextColor: (dark: boolean) => setThemeColor(dark ? '#ffffff' : '#2B95FE'),
  setBarStyle: (style: 'dark-content' | 'light-content') =>
    setThemeColor(style === 'dark-content' ? '#ffffff' : '#2B95FE'),
  isHighSDKLevel: (answer: (high: boolean) => void) => answer(true),
};

function setThemeColor(color: string) {
  let meta = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]');
  if (!meta) {
    meta = document.createElement('meta');
    meta.name = 'theme-color';
    document.head.append(meta);
  }
  meta.content = color;
}
