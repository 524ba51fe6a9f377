import { existsSync } from 'node:fs';

import { browserslist, dependencies } from './package.json';

// Left out if the Firebase configuration file is missing: without it, these plugins crash the application.
const FIREBASE_PLUGINS = ['@capacitor/push-notifications', '@capacitor-community/fcm'];
const pluginsFor = (firebaseFile: string) =>
  Object.keys(dependencies).filter(name => existsSync(firebaseFile) || !FIREBASE_PLUGINS.includes(name));

/** Capacitor's settings, used by `npm run phones`. */
export default {
  appId: 'example.vantrel.mobile',
  appName: 'Vantrel',
  webDir: 'dist/phone',
  android: {
    includePlugins: pluginsFor('android/app/google-services.json'),
    minWebViewVersion: Number(browserslist.join().match(/\bchrome >= (\d+)/)?.[1]),
  },
  ios: { includePlugins: pluginsFor('ios/App/App/GoogleService-Info.plist') },
  plugins: {
    SplashScreen: { launchAutoHide: false },
    Keyboard: { resize: 'native' },
    LocalNotifications: { smallIcon: 'ic_notification', iconColor: '#1c937f' },
  },
};
