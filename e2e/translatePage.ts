import type { Page } from 'playwright-core';

/**
 * Does to a page what the translators of browsers do: they replace each text node with `font` elements that contain the
 * translation, also when the app changes the page later. The "translation" is the same text in brackets.
 */
export const translatePage = (page: Page): Promise<void> =>
  page.evaluate(() => {
    const kept = 'font, svg, textarea, script, style, [translate=no], .notranslate';
    function translate(node: Node) {
      if (!(node instanceof Text)) return node.childNodes.forEach(translate);
      if (!node.data.trim() || !node.parentElement || node.parentElement.closest(kept)) return;
      const [outer, inner] = [document.createElement('font'), document.createElement('font')];
      inner.textContent = `[${node.data}]`;
      outer.append(inner);
      node.replaceWith(outer);
    }
    translate(document.body);
    new MutationObserver((changes) => {
      for (const { target, addedNodes } of changes) [target, ...addedNodes].forEach(translate);
    }).observe(document.body, { subtree: true, childList: true, characterData: true });
  });
