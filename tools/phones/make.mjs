// `npm run phones` creates the projects `android` and `ios`, from which Android Studio and Xcode build the application.
// Running it again updates them and keeps the settings made in those tools.
import { build, install, requireNode } from '../prepare.mjs';

requireNode();
install();
install('tools/phones');
try {
  console.log('Building the application, if it has changed ...');
  await build('production,phone');
  console.log('Making the projects ...');
  const { makeProjects, missingFirebaseFiles } = await import('./projects.mjs');
  await makeProjects('.');
  console.log('android can be opened in Android Studio, ios/App/App.xcodeproj in Xcode.');
  for (const file of missingFirebaseFiles())
    console.log(`No notifications there yet: they need ${file}. Run this again once it is there.`);
} catch (error) {
  console.error(error.message);
  process.exit(1);
}
