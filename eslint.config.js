import angular from 'angular-eslint';
import { createTypeScriptImportResolver } from 'eslint-import-resolver-typescript';
import { importX } from 'eslint-plugin-import-x';
import { readdirSync } from 'node:fs';
import tseslint from 'typescript-eslint';

const foldersOf = path =>
  readdirSync(path, { withFileTypes: true })
    .filter(entry => entry.isDirectory())
    .map(entry => entry.name);

// Every other folder of `common` is an area.
const GROUND = ['wire', 'core', 'backend'];
const commonAreas = foldersOf('common').filter(name => !GROUND.includes(name));
const SHARED_BY_SCREENS = ['app', 'native', 'shell', 'blocks', 'styles', 'site'];
const screenAreas = foldersOf('mobile').filter(name => !SHARED_BY_SCREENS.includes(name));

/** The allowed directions of imports. */
const zones = [
  {
    target: './common',
    from: './mobile',
    message: 'common knows no screen and no phone: declare a service that the phone stands in for.',
  },
  { target: ['./common', './mobile'], from: './cloud', message: 'The application knows no simulated cloud.' },
  {
    target: './cloud',
    from: ['./mobile', './common'],
    except: ['./wire'],
    message: 'The simulated cloud knows the words of the wire only.',
  },
  { target: './common/wire', from: './common', except: ['./wire'], message: 'wire imports nothing.' },
  {
    target: './common/core',
    from: ['backend', ...commonAreas].map(name => `./common/${name}`),
    message: 'core imports wire only.',
  },
  {
    target: './common/backend',
    from: commonAreas.map(name => `./common/${name}`),
    message: 'backend imports no area.',
  },
  ...['native', 'shell', 'blocks', 'site'].map(name => ({
    target: `./mobile/${name}/**/!(*.routes).ts`,
    from: screenAreas.map(area => `./mobile/${area}`),
    message: 'What many screens share knows none of them.',
  })),
  ...screenAreas.map(area => ({
    target: `./mobile/${area}/**/!(*.routes).ts`,
    from: screenAreas.filter(other => other !== area).map(other => `./mobile/${other}`),
    message: "A screen never imports another area's screen: navigate, by the paths that one file names.",
  })),
].flatMap(({ from, except, ...zone }) =>
  [from].flat().map(one => ({ ...zone, from: one, ...(except && one === './common' ? { except } : {}) })),
);

export default tseslint.config(
  { ignores: ['dist/', '.angular/', 'node_modules/', 'test-results/', 'playwright-report/', 'android/', 'ios/'] },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommended, ...tseslint.configs.stylistic, ...angular.configs.tsRecommended],
    plugins: { 'import-x': importX },
    processor: angular.processInlineTemplates,
    settings: { 'import-x/resolver-next': [createTypeScriptImportResolver({ project: 'tsconfig.json' })] },
    rules: {
      'import-x/no-restricted-paths': ['error', { zones }],
      'import-x/no-cycle': ['error', { ignoreExternal: true }],
      'no-console': 'error',
      eqeqeq: 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', destructuredArrayIgnorePattern: '^_' }],
      '@typescript-eslint/no-empty-function': 'off',
      '@typescript-eslint/class-literal-property-style': 'off',
      '@angular-eslint/directive-selector': [
        'error',
        { type: 'attribute', prefix: ['app', 'lib'], style: 'camelCase' },
      ],
      '@angular-eslint/component-selector': ['error', { type: 'element', prefix: ['app', 'lib'], style: 'kebab-case' }],
      // Polling updates models in place, which OnPush change detection doesn't notice.
      '@angular-eslint/prefer-on-push-component-change-detection': 'off',
    },
  },
  {
    files: ['common/**/*.ts', 'mobile/**/*.ts'],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          name: '@ionic/angular',
          allowTypeImports: true,
          message:
            "Import each part from its own file ('@ionic/angular/ion-button', '@ionic/angular/nav-controller'): the common one makes the first screen load every control that any screen uses.",
        },
        ...['popover-controller', 'modal-controller'].map(name => ({
          name: `@ionic/angular/${name}`,
          message: `Import it from '@mobile/shell/${name}': nobody provides the control kit's own.`,
        })),
      ],
    },
  },
  { files: ['mobile/shell/*-controller.ts'], rules: { '@typescript-eslint/no-restricted-imports': 'off' } },
  { files: ['**/*.html'], extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility] },
  {
    files: ['common/core/logger.ts', 'cloud/**', 'e2e/**', 'tools/**', '**/*.spec.ts'],
    rules: { 'no-console': 'off' },
  },
);
