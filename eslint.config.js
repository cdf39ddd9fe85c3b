/*
 * Lints the TypeScript and the templates, and keeps imports within the site and within the server
 * running one way. Two tables hold the order: `layers` for the web and `serverFolders` for the
 * server. `parts` turns type names into selectors, and the configuration at the end hands each set
 * of policies to the boundaries plugin for its own files. The names in the tables must match the
 * types under 'boundaries/elements', and an import between them that no policy allows is an error.
 */
import angular from 'angular-eslint';
import baseline from 'eslint-plugin-baseline-js';
import boundaries from 'eslint-plugin-boundaries';
import { defineConfig } from 'eslint/config';
import tseslint from 'typescript-eslint';

/**
 * Makes one target selector for each type, and an import needs to fit just one of them:
 * `parts('backend', 'kernel')` gives two selectors, so either target is allowed.
 */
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
      // What a feature or one of its folders offers to the others stands in an index.ts.
      { to: { element: { type: 'feature', fileInternalPath: '**/index.ts' } } },
    ],
  ],
  ['app', parts('app', 'feature', 'shell', 'ui-kit', 'backend', 'kernel')],
].map(([type, allow]) => ({ from: { element: { type } }, allow }));

// The server's folders, from the top down: each imports from its own line and those below it.
const serverFolders = [
  ['sample-data'],
  ['resources'],
  ['users', 'events'],
  ['jams'],
  ['games'],
  ['comments', 'notifications', 'reports'],
  // What every request stands on.
  ['accounts', 'bucket', 'data', 'drawing', 'frame', 'pages'],
];
/**
 * The place in the table decides: `slice(index)` keeps a folder's own line and those after it. For
 * 'jams' that leaves jams, games, comments, notifications, reports and the bottom line, but not
 * users or events. Folders on the same line may import each other. From the site only web/kernel
 * is open, and from the files outside these folders only server/settings.ts.
 */
const serverLayers = serverFolders.map((folders, index) => ({
  from: { element: { type: folders } },
  allow: [
    ...parts('kernel', ...serverFolders.slice(index).flat()),
    { to: { element: { type: 'server', fileInternalPath: 'settings.ts' } } },
  ],
}));

/**
 * A file collects the entries whose `files` match it and whose `ignores` do not, so a component in
 * web/ meets the TypeScript, Angular and browser support rules together. The files directly in
 * server/, its testing folder and its tests stay out of the server's boundaries entry, so its
 * import order does not bind them.
 */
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
    // What older browsers lack stops the whole site there.
    files: ['web/**/*.ts'],
    ignores: ['web/testing/**', '**/testing/**', '**/*.{spec,test}.ts'],
    plugins: { 'baseline-js': baseline },
    rules: {
      'baseline-js/use-baseline': [
        'error',
        {
          available: 'widely',
          includeWebApis: { preset: 'auto' },
          includeJsBuiltins: { preset: 'auto' },
          // All browsers have the first, and the pages ask whether there is the second.
          ignoreFeatures: ['devicepixelratio', 'notifications'],
        },
      ],
    },
  },
  {
    files: ['server/**/*.ts'],
    ignores: ['server/*.ts', 'server/testing/**', '**/*.test.ts'],
    plugins: { boundaries },
    settings: {
      'import/resolver': { typescript: { project: 'tsconfig.node.json' } },
      'boundaries/include': ['{server,web}/**/*.ts'],
      'boundaries/elements': [
        { type: 'kernel', pattern: 'web/kernel' },
        ...serverFolders.flat().map((folder) => ({ type: folder, pattern: `server/${folder}` })),
        { type: 'server', pattern: 'server' },
        { type: 'site', pattern: 'web' },
      ],
    },
    rules: {
      'boundaries/dependencies': ['error', { default: 'disallow', policies: serverLayers }],
    },
  },
  {
    files: ['web/**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
  },
);
