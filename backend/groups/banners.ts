import type {Banner} from '@/packages/common/contract/shapes';
import type {Database, Tables} from '../database';
import './rows';

/** The banners of a page, or of a group's page. */
export const bannersOf = (db: Database, useType: Tables['Banner']['useType'], group?: string): Banner[] =>
  db
    .find('Banner', group ? {useType, group} : {useType})
    .sort((a, b) => a.order - b.order)
    .map(({cover, type, content}) => ({cover, type, content}) as Banner);
