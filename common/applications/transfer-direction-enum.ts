import { EnumBase, EnumRecord } from '@common/core/enum-base';

interface TransferDirectionRecord extends EnumRecord {
  color: string;
}

export class TransferDirectionEnum extends EnumBase<TransferDirectionRecord> {
  static readonly members: TransferDirectionEnum[] = [];
  static readonly UPLOAD = this.addMember({ id: 'upload', str: 'global-common.upload', icon: 'qv-upload', color: '#A2CBD9' });
  static readonly DOWNLOAD = this.addMember({ id: 'download', str: 'global-common.download', icon: 'qv-download', color: '#295A84' });

  getColor() {
    return this.memberItem.color;
  }
}
