/**
 * Converts a pinch on a trackpad in Safari to `wheel` events with the Control key, as other browsers report it. Safari
 * has gesture events of its own. On iPhones it also fires them for fingers on the screen, where they are ignored.
 */
interface GestureEvent extends MouseEvent {
  /** The distance between the fingers, relative to the distance at the start of the pinch. */
  scale: number;
}

let lastScale = 1;

function turnWheel(event: Event) {
  if (navigator.maxTouchPoints > 0) return;
  const { target, clientX, clientY, scale } = event as GestureEvent;
  const deltaY = -100 * Math.log(scale / (event.type === 'gesturestart' ? 1 : lastScale));
  lastScale = scale;
  const wheel = new WheelEvent('wheel', { clientX, clientY, deltaY, ctrlKey: true, bubbles: true, cancelable: true });
  // If no view handles the pinch, the browser zooms the page.
  if (!target!.dispatchEvent(wheel)) event.preventDefault();
}

window.addEventListener('gesturestart', turnWheel);
window.addEventListener('gesturechange', turnWheel);
