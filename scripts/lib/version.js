const {version} = require('../../package.json');

if (!/^\d+\.\d+\.\d+$/.test(version)) throw new Error(`package.json has no version like 4.2.1, but ${version}`);

// the client asks the backend with it for newer ones; it is built in like all settings
process.env.EXPO_PUBLIC_VERSION = version;
