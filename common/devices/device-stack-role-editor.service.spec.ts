import { DeviceStack } from './device-stack';
import { DeviceStackRoleEditorService } from './device-stack-role-editor.service';
import { DeviceStackRoleEnum as Role } from './device-stack-role-enum';

describe('DeviceStackRoleEditorService', () => {
  it('swaps the roles of two members, and back again', () => {
    const members = [
      ['a', 'conductor'],
      ['b', 'backup'],
      ['c', 'member1'],
    ].map(([deviceId, deviceStackRole]) => ({ deviceId, deviceStackRole, device: { name: deviceId } }));
    const stack = new DeviceStack({ deviceStackMembers: members });
    const service = new DeviceStackRoleEditorService();
    service.initContent(stack);
    expect(service.deviceStackRoleItems).toEqual([Role.CONDUCTOR, Role.BACKUP, Role.MEMBER1]);
    service.onRoleMemberChange('c', Role.CONDUCTOR);
    expect([service.verifyChanges(), service.getDeviceIdForRole(Role.MEMBER1)]).toEqual([true, 'a']);
    service.onRoleMemberChange('a', Role.CONDUCTOR);
    expect(service.verifyChanges()).toBe(false);
    service.onRoleMemberChange('b', Role.CONDUCTOR);
    service.updateMembersRole();
    expect(stack.memberList.map(({ deviceId, role }) => `${deviceId} ${role?.getApiId()}`)).toEqual([
      'a backup',
      'b conductor',
      'c member1',
    ]);
  });
});
