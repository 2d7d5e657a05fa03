const {version} = require('../../package.json');

if (!/^\d+\.\d+\.\d+$/.test(version))
  throw new Error(`The version in package.json must look like 4.2.1, but is ${version}`);

// Expo builds this variable into the client, which sends the version with each call of a cloud function
process.env.EXPO_PUBLIC_VERSION = version;
