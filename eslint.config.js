import angular from 'angular-eslint';
import boundaries from 'eslint-plugin-boundaries';
import { defineConfig } from 'eslint/config';
import tseslint from 'typescript-eslint';

const parts = (...types) => types.map((type) => ({ to: { element: { type } } }));

// Imports run one way: features > shell > ui-kit > backend > kernel; web/app stands above all.
const layers = [
  ['kernel', parts('kernel')],
  ['backend', parts('backend', 'kernel')],
  ['ui-kit', parts('ui-kit', 'backend', 'kernel')],
  ['shell', parts('shell', 'ui-kit', 'backend', 'kernel')],
  [
    'feature',
    [
      ...parts('shell', 'ui-kit', 'backend', 'kernel'),
      {
        to: { element: { type: 'feature', captured: { name: '{{from.element.captured.name}}' } } },
      },
      // What a feature offers to the others stands in its index.ts.
      { to: { element: { type: 'feature', fileInternalPath: 'index.ts' } } },
    ],
  ],
  ['app', parts('app', 'feature', 'shell', 'ui-kit', 'backend', 'kernel')],
].map(([type, allow]) => ({ from: { element: { type } }, allow }));

export default defineConfig(
  { ignores: ['dist/', '.angular/', '.data/', 'assets/'] },
  {
    files: ['**/*.ts'],
    extends: [tseslint.configs.recommended, tseslint.configs.stylistic],
    rules: {
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
    },
  },
  {
    files: ['web/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    plugins: { boundaries },
    settings: {
      'import/resolver': { typescript: { project: 'tsconfig.web.json' } },
      'boundaries/include': ['web/**/*.ts'],
      'boundaries/elements': [
        { type: 'kernel', pattern: 'web/kernel' },
        { type: 'backend', pattern: 'web/backend' },
        { type: 'ui-kit', pattern: 'web/ui-kit' },
        { type: 'shell', pattern: 'web/shell' },
        { type: 'feature', pattern: 'web/features/*', capture: ['name'] },
        { type: 'app', pattern: 'web/(app|testing)' },
      ],
    },
    rules: {
      '@angular-eslint/component-selector': [
        'error',
        { type: 'element', prefix: ['qg', 'app'], style: 'kebab-case' },
      ],
      '@angular-eslint/directive-selector': [
        'error',
        { type: 'attribute', prefix: ['qg', 'app', 'lucide'], style: 'camelCase' },
      ],
      'boundaries/dependencies': ['error', { default: 'disallow', policies: layers }],
    },
  },
  {
    files: ['web/**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
  },
);
