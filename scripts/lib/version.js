const {version} = require('../../package.json');

if (!/^\d+\.\d+\.\d+$/.test(version)) throw new Error(`package.json has no version like 4.2.1, but ${version}`);

// Expo builds this variable into the client, which sends the version with each call of a cloud function
process.env.EXPO_PUBLIC_VERSION = version;
