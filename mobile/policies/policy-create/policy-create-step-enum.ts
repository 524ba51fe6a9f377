export enum PolicyCreateStepEnum {
  TYPE = 'policy-type',
  RULE = 'policy-rule',
  APPLICABILITY = 'policy-applicability',
}
