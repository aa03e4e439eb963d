/**
 * Evaluates the expressions in markup: arithmetic, comparison, "and" and "not" with the values of data entries.
 * Templates can come from other users, so this parser replaces JavaScript's `eval`.
 */
import { closingBrace, deepest } from './placeholders';

interface ExpressionScope {
  /** Returns the value of a data entry, or `name[0]` for a part of a split one. */
  field(name: string): unknown;
  /** Returns the value of a placeholder in the expression. */
  placeholder(inside: string): unknown;
}

const noScope: ExpressionScope = { field: () => undefined, placeholder: () => undefined };

/** Matches a number, a string in quotation marks, a name with an optional index, or an operator. */
const tokens = /\s*(?:(\d+(?:\.\d*)?)|'([^']*)'|([^\s\d'(){}=&!*/+-][^\s'(){}=&!*/+-]*)|(&&|==|[-+*/!(){]))/y;

/** Converts a value to a number. Undefined becomes 0. */
const toNumber = (value: unknown) => (value === undefined ? 0 : Number(value));

function isEqual(one: unknown, other: unknown): boolean {
  if (one == null || other == null) return one == null && other == null;
  return typeof one === typeof other ? one === other : Number(one) === Number(other);
}

export function myEval(expression: string, scope = noScope): unknown {
  let at = 0;
  let depth = 0;

  function next() {
    tokens.lastIndex = at;
    const match = tokens.exec(expression);
    return match && { number: match[1], text: match[2], name: match[3], sign: match[4], end: tokens.lastIndex };
  }

  function take(...signs: string[]): string | undefined {
    const token = next();
    if (!token?.sign || !signs.includes(token.sign)) return undefined;
    at = token.end;
    return token.sign;
  }

  function and(): unknown {
    let value = equality();
    while (take('&&')) {
      const right = equality();
      value = value ? right : value;
    }
    return value;
  }

  function equality(): unknown {
    let value = sum();
    while (take('==')) value = isEqual(value, sum());
    return value;
  }

  function sum(): unknown {
    let value = product();
    for (let sign = take('+', '-'); sign; sign = take('+', '-')) {
      const right = toNumber(product());
      value = sign === '+' ? toNumber(value) + right : toNumber(value) - right;
    }
    return value;
  }

  function product(): unknown {
    let value = unary();
    for (let sign = take('*', '/'); sign; sign = take('*', '/')) {
      const right = toNumber(unary());
      value = sign === '*' ? toNumber(value) * right : toNumber(value) / right;
    }
    return value;
  }

  function unary(): unknown {
    if (depth > deepest) return undefined;
    depth++;
    const sign = take('-', '+', '!');
    const value = sign ? unary() : operand();
    depth--;
    if (sign === '!') return !value;
    return sign ? toNumber(value) * (sign === '-' ? -1 : 1) : value;
  }

  /** Parses an operand. Returns undefined if it is missing. */
  function operand(): unknown {
    const token = next();
    if (!token) return undefined;
    const { number, text, name, sign, end } = token;
    if (sign === '{') return placeholder(end - 1);
    if (sign && sign !== '(') return undefined;
    at = end;
    if (number) return Number(number);
    if (name) return name.endsWith('.indexOf') ? search(name) : scope.field(name);
    if (text !== undefined) return text;
    const value = and();
    take(')');
    return value;
  }

  function placeholder(start: number): unknown {
    const end = closingBrace(expression, start);
    at = end < 0 ? expression.length : end + 1;
    return scope.placeholder(expression.slice(start + 1, end));
  }

  function search(name: string): number {
    take('(');
    const wanted = operand();
    take(')');
    return String(scope.field(name.slice(0, -'.indexOf'.length)) ?? '').indexOf(String(wanted));
  }

  return and();
}
