/** Released builds write nothing into the device's log; while developing, the console speaks. */
if (!__DEV__) {
  const nothing = () => undefined;
  Object.assign(console, {debug: nothing, info: nothing, log: nothing, warn: nothing, error: nothing});
}
