import { JSDOM } from 'jsdom';
import { cpSync, existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { beforeAll, describe, expect, it } from 'vitest';

import config from '../../capacitor.config';
import { install } from '../prepare.mjs';

const FOLDER = 'dist/phones';
const MAIN_ACTIVITY = `android/app/src/main/java/${config.appId.replaceAll('.', '/')}/MainActivity.java`;
/** The first run installs Capacitor's command line and a Node.js version for it. */
const FIRST_TIME_MS = 300_000;
const read = file => readFileSync(`${FOLDER}/${file}`, 'utf8');
const readJson = file => JSON.parse(read(file));
const { version, dependencies } = JSON.parse(readFileSync('package.json', 'utf8'));

describe('The projects for Android and iOS', () => {
  let withoutFirebase, plist;

  beforeAll(async () => {
    install('tools/phones');
    plist = (await import('plist')).default;
    const { makeProjects } = await import('./projects.mjs');
    rmSync(FOLDER, { recursive: true, force: true });
    mkdirSync(`${FOLDER}/dist/phone`, { recursive: true });
    writeFileSync(`${FOLDER}/dist/phone/index.html`, '<head></head>');
    for (const file of ['capacitor.config.ts', 'package.json']) cpSync(file, `${FOLDER}/${file}`);
    await makeProjects(FOLDER);
    withoutFirebase = [
      'android/capacitor.settings.gradle',
      'ios/App/CapApp-SPM/Package.swift',
      'ios/App/App/App.entitlements',
    ]
      .map(read)
      .join('\n');

    // the second run updates projects to which the developer has added the Firebase files
    writeFileSync(`${FOLDER}/android/app/google-services.json`, '{}');
    writeFileSync(`${FOLDER}/ios/App/App/GoogleService-Info.plist`, plist.build({}));
    await makeProjects(FOLDER);
  }, FIRST_TIME_MS);

  it.each([
    ['android/variables.gradle', 'minSdkVersion = 26'],
    ['android/app/build.gradle', `versionName "${version}"`],
    ['android/app/src/main/AndroidManifest.xml', 'android:allowBackup="false"'],
    ['android/app/src/main/AndroidManifest.xml', 'android:dataExtractionRules="@xml/data_extraction_rules"'],
    ['android/app/src/main/AndroidManifest.xml', 'android:taskAffinity=""'],
    ['android/app/src/main/AndroidManifest.xml', '<data android:scheme="vantrel" />'],
    [
      'android/app/src/main/AndroidManifest.xml',
      'default_notification_icon" android:resource="@drawable/ic_notification"',
    ],
    ['android/app/src/main/AndroidManifest.xml', 'android.permission.CAMERA"'],
    [
      'android/app/src/main/AndroidManifest.xml',
      'android.permission.READ_EXTERNAL_STORAGE" android:maxSdkVersion="32"',
    ],
    [
      'android/app/src/main/AndroidManifest.xml',
      'android.permission.WRITE_EXTERNAL_STORAGE" android:maxSdkVersion="29"',
    ],
    [MAIN_ACTIVITY, 'settings.setTextZoom(100)'],
    [MAIN_ACTIVITY, 'setIntent(new android.content.Intent())'],
    ['android/app/src/main/res/values/strings.xml', '<string name="app_name">Vantrel</string>'],
    ['android/capacitor.settings.gradle', "include ':capacitor-push-notifications'"],
    ['ios/App/App/AppDelegate.swift', 'didRegisterForRemoteNotificationsWithDeviceToken'],
    ['ios/App/App/AppDelegate.swift', 'didFailToRegisterForRemoteNotificationsWithError'],
    ['ios/App/App/SceneDelegate.swift', 'import UserNotifications'],
    ['ios/App/App/SceneDelegate.swift', 'notificationRouter.userNotificationCenter'],
    ['ios/App/App/App.entitlements', 'aps-environment'],
    ['ios/App/CapApp-SPM/Package.swift', '.iOS(.v16)'],
  ])('%s contains %s once', (file, text) => expect(read(file).split(text).length - 1).toBe(1));

  it('define the oldest supported web view of Android, and the page that older ones display', () => {
    const { android, server } = readJson('android/app/src/main/assets/capacitor.config.json');
    expect(android.minWebViewVersion).toBeGreaterThan(100);
    expect(read(`android/app/src/main/assets/public/${server.errorPath}`)).toContain('Aktualisieren Sie');
    expect(readJson('ios/App/App/capacitor.config.json')).not.toHaveProperty('server');
  });

  it('declare the languages, the URL scheme and the usage descriptions that the plugins need on iOS', () => {
    const info = plist.parse(read('ios/App/App/Info.plist'));
    const { strings } = readJson('ios/App/App/InfoPlist.xcstrings');
    expect(info).toMatchObject({
      CFBundleDisplayName: 'Vantrel',
      CFBundleURLTypes: [{ CFBundleURLSchemes: ['vantrel'] }],
    });
    expect(info.CFBundleLocalizations).toEqual(['de', 'en', 'es', 'fr', 'it', 'ja', 'ko', 'pt', 'zh-Hans', 'zh-Hant']);
    for (const reason of wordsOfPlugins(/NS\w+UsageDescription/g)) {
      expect(info).toHaveProperty(reason, expect.any(String));
      expect(Object.keys(strings[reason].localizations)).toEqual(info.CFBundleLocalizations);
    }
    for (const category of wordsOfPlugins(/NSPrivacyAccessedAPICategory\w+/g))
      expect(read('ios/App/App/PrivacyInfo.xcprivacy')).toContain(category);
  });

  it('can be read by Xcode, with each file in its place', async () => {
    const project = (await import('xcode')).default
      .project(`${FOLDER}/ios/App/App.xcodeproj/project.pbxproj`)
      .parseSync();
    const resources = project
      .pbxResourcesBuildPhaseObj()
      .files.map(({ comment }) => comment.replace(' in Resources', ''));
    expect(resources.filter(name => /^(InfoPlist|Privacy|Google)/.test(name)).sort()).toEqual([
      'GoogleService-Info.plist',
      'InfoPlist.xcstrings',
      'PrivacyInfo.xcprivacy',
    ]);
    const settings = Object.values(project.pbxXCBuildConfigurationSection()).flatMap(({ buildSettings }) =>
      buildSettings?.INFOPLIST_FILE ? [buildSettings] : [],
    );
    expect(settings).toHaveLength(2);
    for (const one of settings)
      expect(one).toMatchObject({
        IPHONEOS_DEPLOYMENT_TARGET: '16.4',
        MARKETING_VERSION: version,
        CODE_SIGN_ENTITLEMENTS: 'App/App.entitlements',
      });
  });

  it('contain valid XML, and no pictures of the template', () => {
    const main = 'android/app/src/main';
    const files = readdirSync(`${FOLDER}/${main}/res`, { recursive: true }).map(name => `res/${name}`);
    expect(files.filter(name => name.endsWith('.png'))).toEqual([]);
    for (const file of ['AndroidManifest.xml', ...files.filter(name => name.endsWith('.xml'))])
      expect(() => new JSDOM(read(`${main}/${file}`), { contentType: 'text/xml' }), file).not.toThrow();
  });

  it('omit push notifications while the Firebase files are missing', () => {
    expect(withoutFirebase).toContain('local-notifications');
    expect(withoutFirebase).not.toMatch(/push-notifications|fcm|aps-environment/);
  });

  it('use a single version of Capacitor', () => {
    const { dependencies: tools } = JSON.parse(readFileSync('tools/phones/package.json', 'utf8'));
    expect(
      new Set([tools['@capacitor/cli'], ...['core', 'android', 'ios'].map(name => dependencies[`@capacitor/${name}`])])
        .size,
    ).toBe(1);
  });
});

/** Searches the READMEs of the plugins for the settings that they require in a project. */
function wordsOfPlugins(pattern) {
  const readmes = Object.keys(dependencies).map(name => `node_modules/${name}/README.md`);
  const words = readmes.filter(existsSync).flatMap(file => readFileSync(file, 'utf8').match(pattern) ?? []);
  expect(words).not.toEqual([]);
  return new Set(words);
}
