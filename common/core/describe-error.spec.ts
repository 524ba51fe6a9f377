import { describeError } from './describe-error';

it('starts with the name and message of the error, even if the stack lacks them', () => {
  const early = new Error('early');
  const late = Object.assign(new Error(), { message: 'late' });
  const safari = Object.assign(new TypeError('of Safari'), { stack: 'open@app.js:1:2' });
  expect([early, late, safari].map(error => describeError(error).split('\n')[0])).toEqual([
    'Error: early',
    'Error: late',
    'TypeError: of Safari',
  ]);
  expect(describeError(early).match(/early/g)).toHaveLength(1);
  expect(describeError(safari)).toContain('open@app.js');
});
