/** Files of a web build as Unity compresses them: "Build/kite.wasm.br". */
const COMPRESSED = /[\\/]Build[\\/][^\\/]+\.(data|framework\.js|symbols\.json|wasm)\.(br|gz)$/;

const TYPES: Readonly<Record<string, string>> = {
  data: 'application/octet-stream',
  'framework.js': 'text/javascript',
  'symbols.json': 'application/json',
  wasm: 'application/wasm',
};

/**
 * The headers without which games made with Unity don't start. Nothing for other files: games that
 * bring their own compressed ones unpack them themselves.
 */
export function unityHeaders(path: string): Record<string, string> {
  const [, content, compression] = COMPRESSED.exec(path) ?? [];
  const type = content && TYPES[content];
  if (!type) return {};
  return { 'content-type': type, 'content-encoding': compression === 'gz' ? 'gzip' : 'br' };
}
