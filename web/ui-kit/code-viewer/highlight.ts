import Prism from 'prismjs';
// Each builds on those above it.
import 'prismjs/components/prism-basic';
import 'prismjs/components/prism-c';
import 'prismjs/components/prism-cpp';
import 'prismjs/components/prism-csharp';
import 'prismjs/components/prism-dart';
import 'prismjs/components/prism-gdscript';
import 'prismjs/components/prism-gml';
import 'prismjs/components/prism-go';
import 'prismjs/components/prism-haxe';
import 'prismjs/components/prism-java';
import 'prismjs/components/prism-julia';
import 'prismjs/components/prism-kotlin';
import 'prismjs/components/prism-lua';
import 'prismjs/components/prism-markup-templating';
import 'prismjs/components/prism-php';
import 'prismjs/components/prism-python';
import 'prismjs/components/prism-ruby';
import 'prismjs/components/prism-rust';
import 'prismjs/components/prism-typescript';
import 'prismjs/components/prism-unrealscript';
import 'prismjs/components/prism-visual-basic';

// Left alone, it would mark up every code element of the page by itself.
Prism.manual = true;

/** Code as HTML with its tokens marked; plain text in a language without a grammar. */
export function highlight(code: string, language: string): string {
  return Prism.highlight(code, Prism.languages[language] ?? {}, language);
}
