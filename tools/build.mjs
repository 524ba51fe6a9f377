// `npm run build`: the application, unless it stands already; a configuration of angular.json may follow.
import { build, install, requireNode } from './prepare.mjs';

requireNode();
install();
try {
  console.log((await build(process.argv[2])).trim());
} catch (error) {
  console.error(error.message);
  process.exit(1);
}
