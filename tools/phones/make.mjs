// `npm run phones` creates the projects `android` and `ios`, from which Android Studio and Xcode build the application.
// Running it again updates them and keeps the settings made in those tools.
import { build, install, requireNode } from '../prepare.mjs';

requireNode();
install();
install('tools/phones');
try {
  console.log('Building the application, if it has changed ...');
  await build('production,phone');
  console.log('Creating the projects ...');
  const { makeProjects, missingFirebaseFiles } = await import('./projects.mjs');
  await makeProjects('.');
  console.log('Done. Open the folder android in Android Studio, or ios/App/App.xcodeproj in Xcode.');
  for (const file of missingFirebaseFiles())
    console.log(`Push notifications are disabled, because ${file} is missing. Add it and run this command again.`);
} catch (error) {
  console.error(error.message);
  process.exit(1);
}
