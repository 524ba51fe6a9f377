import { EnumBase } from '@common/core/enum-base';

export class TransferDirectionEnum extends EnumBase {
  static readonly members: TransferDirectionEnum[] = [];
  static readonly UPLOAD = this.addMember({
    id: 'upload',
    str: 'global-common.upload',
    icon: 'qv-upload',
    color: '#A2CBD9',
  });
  static readonly DOWNLOAD = this.addMember({
    id: 'download',
    str: 'global-common.download',
    icon: 'qv-download',
    color: '#295A84',
  });
}
