import { ConfirmationEmailFormGroupService } from './confirmation-email-form-group.service';

describe('ConfirmationEmailFormGroupService', () => {
  it.each([
    ['ann@vantrel.example', 'Ann@Vantrel.example', ''],
    ['ann@vantrel.example', 'anna@vantrel.example', 'custom-validators.email-error.not-a-match'],
    ['ann@vantrel.example', 'ann@vantrel', 'custom-validators.INVALID_EMAIL.str'],
    ['ann@vantrel.example', '', 'custom-validators.email-error.required'],
  ])('compares %s with %s', (email, confirmationEmail, error) => {
    const service = new ConfirmationEmailFormGroupService();
    const { formGroup } = service;
    formGroup.setValue({ email: 'other@vantrel.example', confirmationEmail });
    formGroup.controls.email.setValue(email);
    expect(service.getErrorStr(formGroup.controls.confirmationEmail)).toBe(error);
    expect(formGroup.valid).toBe(!error);
    formGroup.reset();
    expect(formGroup.value).toEqual({ email: '', confirmationEmail: '' });
  });
});
