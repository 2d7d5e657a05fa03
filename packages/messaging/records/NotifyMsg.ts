import {Record} from 'immutable';
import {type BackendObject, fieldsFrom, props} from '@/packages/common/fields';
import {id, text, time} from '@/packages/common/schemas';

const NotifyMsgProps = props({id, msgCreatedAt: time, type: text, owner: id, msgId: text, convId: text, text});

/** A notice that is stored in the backend's class of this name. */
export class NotifyMsg extends Record(NotifyMsgProps, 'NotifyMsg') {
  static fromLeanCloudObject = (row: BackendObject) =>
    new NotifyMsg(fieldsFrom<{objectId: string}, typeof NotifyMsgProps>(row, NotifyMsgProps, {objectId: 'id'}));
}
