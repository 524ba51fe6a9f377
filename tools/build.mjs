// `npm run build` builds the application, unless the last build is up to date. An optional argument names a
// configuration of angular.json.
import { build, install, requireNode } from './prepare.mjs';

requireNode();
install();
try {
  console.log((await build(process.argv[2])).trim());
} catch (error) {
  console.error(error.message);
  process.exit(1);
}
