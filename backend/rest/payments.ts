import {creditTip} from '../notices/tips';
import type {Routes} from './routes';

/** Stands in for the payment providers: a call of this route pays the charge. */
export const paymentRoutes: Routes = {
  'POST /pay/:charge'({db, params}) {
    const {objectId, isPaid, user, feed, amount} = db.getOrThrow('Charge', params.charge);
    if (isPaid) return {};
    const given = {payer: db.getOrThrow('_User', user), feed: db.getOrThrow('Feed', feed), amount};
    db.update('Charge', objectId, {isPaid: true});
    creditTip(db, given);
    return {};
  },
};
