import type {Database} from '../database';
import {homePageConfig} from '../groups/homePage';
import {ORIGIN_PLACEHOLDER} from '../rest/addresses';
import type {Handlers} from './handlers';

declare module '../database' {
  interface Tables {
    /** A published version of the app. With `forced`, older versions are locked until they are updated. */
    Release: {version: string; desc: string; url: string; forced: boolean};
  }
}

export const appFunctions = {
  wexaFetchHomePageConfig: (_, {db}) => homePageConfig(db),

  wexaIsHaveNewVersion({version}, {db}) {
    const newer = releasesAfter(db, version);
    const latest = newer.at(-1);
    return {
      canUpdate: Boolean(latest),
      forceUpdate: newer.some(({forced}) => forced),
      updateDesc: latest?.desc ?? '',
      url: latest?.url ?? '',
    };
  },

  wexaCollectStatDatas({event, code, attr}, {db, me}) {
    db.create('StatData', {event, attr: {code, ...attr}, userId: me?.objectId, at: new Date().toISOString()});
    return {};
  },

  wexaFetchTransformShareParams({shareUrl}, {db}) {
    const {shareViaWeapp} = homePageConfig(db);
    return {
      shareUrl: shareUrl.startsWith('/') ? ORIGIN_PLACEHOLDER + shareUrl : shareUrl,
      shareViaWeapp,
      ...(shareViaWeapp && {weappUrl: `pages/index/index?url=${encodeURIComponent(shareUrl)}`}),
    };
  },
} satisfies Handlers;

const compareVersions = (a: string, b: string) => a.localeCompare(b, 'en', {numeric: true});

const releasesAfter = (db: Database, version = '') =>
  db
    .find('Release', release => compareVersions(release.version, version) > 0)
    .sort((a, b) => compareVersions(a.version, b.version));
