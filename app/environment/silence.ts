/** Release builds write nothing to the device's log. */
if (!__DEV__) {
  const nothing = () => undefined;
  Object.assign(console, {debug: nothing, info: nothing, log: nothing, warn: nothing, error: nothing});
}
