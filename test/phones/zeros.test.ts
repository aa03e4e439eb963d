/**
 * `{count && <Badge />}` renders the number 0 when `count` is 0, and React Native crashes when a number is rendered
 * outside of a `Text`. The other phone tests reach only a few of these places, so this test finds all of them by their
 * types.
 */
import { join, relative } from 'node:path';

import ts from 'typescript';

const root = join(__dirname, '../..');

function readScreens() {
  const { config } = ts.readConfigFile(join(root, 'tsconfig.json'), ts.sys.readFile);
  const { fileNames, options } = ts.parseJsonConfigFileContent(config, ts.sys, root);
  const names = fileNames.filter((name) => relative(root, name).startsWith('src'));
  const program = ts.createProgram(names, options);
  const screens = names.filter((name) => name.endsWith('.tsx')).map((name) => program.getSourceFile(name)!);
  return { checker: program.getTypeChecker(), screens };
}

function isView(node: ts.Node): boolean {
  if (ts.isParenthesizedExpression(node)) return isView(node.expression);
  return ts.isJsxElement(node) || ts.isJsxSelfClosingElement(node) || ts.isJsxFragment(node);
}

it('never uses a number as the condition of a view', () => {
  const { checker, screens } = readScreens();
  const mayBeZero = (value: ts.Node) => {
    const type = checker.getTypeAtLocation(value);
    return (type.isUnion() ? type.types : [type]).some(({ flags }) => flags & ts.TypeFlags.NumberLike);
  };
  const found: string[] = [];
  for (const screen of screens) {
    const look = (node: ts.Node): void => {
      const isChoice = ts.isBinaryExpression(node) && node.operatorToken.kind === ts.SyntaxKind.AmpersandAmpersandToken;
      if (isChoice && isView(node.right) && mayBeZero(node.left)) {
        const { line } = screen.getLineAndCharacterOfPosition(node.getStart());
        found.push(`${relative(root, screen.fileName)}:${line + 1}: ${node.left.getText()} && …`);
      }
      ts.forEachChild(node, look);
    };
    look(screen);
  }
  expect(found).toEqual([]);
});
