import {library} from '@/packages/common/cloud/library';
import {type DateInput, toDate} from '@/packages/common/dateFormat';
import {NOTIFY_TYPE_SYSTEM} from '../MessengerConstants';
import {NotifyMsg} from '../records/NotifyMsg';

/** Fetches the newest notices of one type from before `minTime`. Notices of the system have no owner. */
export async function fetchNotifyMsgFromCloud({
  type,
  owner,
  minTime,
}: {
  type: string;
  owner: string;
  minTime: DateInput;
}) {
  const AV = await library();
  const query = new AV.Query('NotifyMsg').equalTo('type', type).lessThan('msgCreatedAt', toDate(minTime));
  if (type !== NOTIFY_TYPE_SYSTEM) query.equalTo('owner', owner);
  const rows = await query.descending('msgCreatedAt').limit(10).find();
  const notifyMsgs = rows.map(NotifyMsg.fromLeanCloudObject);
  const [latest] = notifyMsgs;
  return {
    notifyMsgs,
    msgIds: notifyMsgs.map(({msgId}) => msgId),
    latestMsg: latest?.text ?? '',
    convId: latest?.convId ?? '',
  };
}
