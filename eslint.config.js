import angular from 'angular-eslint';
import { createTypeScriptImportResolver } from 'eslint-import-resolver-typescript';
import { importX } from 'eslint-plugin-import-x';
import { readdirSync } from 'node:fs';
import tseslint from 'typescript-eslint';

const foldersOf = path =>
  readdirSync(path, { withFileTypes: true })
    .filter(entry => entry.isDirectory())
    .map(entry => entry.name);

// The folders of `common` that aren't areas.
const BASE_FOLDERS = ['wire', 'core', 'backend'];
const commonAreas = foldersOf('common').filter(name => !BASE_FOLDERS.includes(name));
const SHARED_FOLDERS = ['app', 'native', 'shell', 'blocks', 'styles', 'site'];
const screenAreas = foldersOf('mobile').filter(name => !SHARED_FOLDERS.includes(name));

/** The allowed directions of imports. */
const zones = [
  {
    target: './common',
    from: './mobile',
    message: 'common must not import mobile: declare a service in common, and implement it in mobile.',
  },
  {
    target: ['./common', './mobile'],
    from: './cloud',
    message: 'The application must not import the simulated cloud.',
  },
  {
    target: './cloud',
    from: ['./mobile', './common'],
    except: ['./wire'],
    message: 'The simulated cloud may only import common/wire.',
  },
  {
    target: './common/wire',
    from: './common',
    except: ['./wire'],
    message: 'common/wire must not import other folders.',
  },
  {
    target: './common/core',
    from: ['backend', ...commonAreas].map(name => `./common/${name}`),
    message: 'common/core may only import common/wire.',
  },
  {
    target: './common/backend',
    from: commonAreas.map(name => `./common/${name}`),
    message: 'common/backend must not import areas: only common/wire and common/core.',
  },
  ...['native', 'shell', 'blocks', 'site'].map(name => ({
    target: `./mobile/${name}/**/!(*.routes).ts`,
    from: screenAreas.map(area => `./mobile/${area}`),
    message: 'Shared code must not import screens.',
  })),
  ...screenAreas.map(area => ({
    target: `./mobile/${area}/**/!(*.routes).ts`,
    from: screenAreas.filter(other => other !== area).map(other => `./mobile/${other}`),
    message: 'Screens must not import screens of other areas: navigate to their URL instead.',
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
            "Import each component from its own file (for example '@ionic/angular/ion-button'), so that the first screen loads only its own components.",
        },
        ...['popover-controller', 'modal-controller'].map(name => ({
          name: `@ionic/angular/${name}`,
          message: `Import it from '@mobile/shell/${name}': Ionic's own controller isn't provided.`,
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
