import { createElement, Fragment, type ReactNode, type Ref, useMemo } from 'react';
import UIManager from 'react-native-web/dist/exports/UIManager';
import AccessibilityUtil from 'react-native-web/dist/modules/AccessibilityUtil';
import createDOMProps from 'react-native-web/dist/modules/createDOMProps';
import * as known from 'react-native-web/dist/modules/forwardedProps';
import pick from 'react-native-web/dist/modules/pick';
import useElementLayout from 'react-native-web/dist/modules/useElementLayout';
import useResponderEvents from 'react-native-web/dist/modules/useResponderEvents';

export interface HostProps {
  [name: string]: any;
  ref?: Ref<HTMLElement>;
  children?: ReactNode;
}

/** What an element takes, in its own form or another. */
const forwarded = {
  ...known.defaultProps,
  ...known.accessibilityProps,
  ...known.clickProps,
  ...known.focusProps,
  ...known.keyboardProps,
  ...known.mouseProps,
  ...known.touchProps,
  ...known.styleProps,
  href: true,
  lang: true,
  onScroll: true,
  onWheel: true,
  pointerEvents: true,
};

/** What the browser can't tell a view by itself. */
const watched = [
  'onLayout',
  ...['Move', 'Scroll', 'SelectionChange', 'Start'].flatMap((touch) => [
    `on${touch}ShouldSetResponder`,
    `on${touch}ShouldSetResponderCapture`,
  ]),
];

/** The methods of a phone's views. */
const methods = {
  measure(this: HTMLElement, answer: unknown) {
    UIManager.measure(this, answer);
  },
  measureLayout(this: HTMLElement, parent: unknown, answer: unknown, fail: unknown) {
    UIManager.measureLayout(this, parent, fail, answer);
  },
  measureInWindow(this: HTMLElement, answer: unknown) {
    UIManager.measureInWindow(this, answer);
  },
};

/** Also keeps the element for the watcher. */
function passOn(ref: Ref<HTMLElement> | undefined) {
  const take = (element: HTMLElement | null) => {
    take.current = element && Object.assign(element, methods);
    if (typeof ref === 'function') ref(element);
    else if (ref) ref.current = element;
  };
  take.current = null as HTMLElement | null;
  return take;
}

function Watcher({ host, props }: { host: unknown; props: HostProps }) {
  useElementLayout(host, props.onLayout);
  useResponderEvents(host, props);
  return null;
}

/**
 * The element of a view or a text. A page has a thousand, and follows the size or the touches of few:
 * those have a watcher beside them, where the package gives each of them the nine hooks that this takes.
 */
export function useHost(type: string, { ref, ...props }: HostProps): ReactNode {
  const isWatched = watched.some((name) => props[name] != null);
  const isAsked = isWatched || ref != null;
  const host = useMemo(() => (isAsked ? passOn(ref) : undefined), [ref, isAsked]);
  const given = pick(props, forwarded);
  const Element = AccessibilityUtil.propsToAccessibilityComponent(given) ?? (props.href ? 'a' : type);
  const element = createElement(Element, { ...createDOMProps(Element, given), ref: host });
  return isWatched ? createElement(Fragment, null, element, <Watcher host={host} props={props} />) : element;
}
