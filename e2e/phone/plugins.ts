import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';

interface PluginMethod {
  name: string;
  rtype: 'promise' | 'callback' | 'none';
}

/** The description of a plugin that the native shell passes to the page. */
export interface PluginHeader {
  name: string;
  methods: PluginMethod[];
}

/** The methods that all plugins inherit from their base class. */
const INHERITED: PluginMethod[] = [
  { name: 'addListener', rtype: 'none' },
  { name: 'removeListener', rtype: 'none' },
  { name: 'removeAllListeners', rtype: 'promise' },
  { name: 'checkPermissions', rtype: 'promise' },
  { name: 'requestPermissions', rtype: 'promise' },
];

const METHOD =
  /@PluginMethod(\([^)]*\))?\s*(?:@\w+(?:\([^)]*\))?\s*)*(?:override\s+)?(?:public\s+)?(?:void|fun)\s+(\w+)\s*\(/g;

/**
 * Finds the methods of the installed plugins in their Java and Kotlin code, so that a test fails if it uses a method
 * that an update has removed.
 */
export function readPlugins(): PluginHeader[] {
  const { dependencies } = JSON.parse(readFileSync('package.json', 'utf8')) as { dependencies: Record<string, string> };
  const folders = [
    ...Object.keys(dependencies).map(name => `${name}/android/src/main`),
    '@capacitor/android/capacitor/src/main/java/com/getcapacitor/plugin',
  ];
  return folders.flatMap(folder => filesIn(join('node_modules', folder))).flatMap(readPlugin);
}

function readPlugin(file: string): PluginHeader[] {
  if (!/\.(java|kt)$/.test(file)) return [];
  const source = readFileSync(file, 'utf8');
  if (!source.includes('@CapacitorPlugin')) return [];
  const name =
    /@CapacitorPlugin\([^]*?name\s*=\s*"(\w+)"/.exec(source)?.[1] ?? basename(file).replace(/(Plugin)?\.\w+$/, '');
  const own = [...source.matchAll(METHOD)].map(([, how = '', method]): PluginMethod => ({
    name: method,
    rtype: how.includes('RETURN_CALLBACK') ? 'callback' : how.includes('RETURN_NONE') ? 'none' : 'promise',
  }));
  return [{ name, methods: [...own, ...INHERITED.filter(one => !own.some(method => method.name === one.name))] }];
}

function filesIn(folder: string): string[] {
  if (!existsSync(folder)) return [];
  return readdirSync(folder, { withFileTypes: true, recursive: true })
    .filter(entry => entry.isFile())
    .map(entry => join(entry.parentPath, entry.name));
}
