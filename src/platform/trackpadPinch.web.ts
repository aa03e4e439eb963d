/**
 * Other browsers report a pinch on a trackpad as a wheel that turns with the control key. Safari has events
 * of its own for it, which become such a wheel here. Its phones send them beside those of the fingers.
 */
interface GestureEvent extends MouseEvent {
  /** How far apart the fingers are, as a multiple of the distance at first. */
  scale: number;
}

let lastScale = 1;

function turnWheel(event: Event) {
  if (navigator.maxTouchPoints > 0) return;
  const { target, clientX, clientY, scale } = event as GestureEvent;
  const deltaY = -100 * Math.log(scale / (event.type === 'gesturestart' ? 1 : lastScale));
  lastScale = scale;
  const wheel = new WheelEvent('wheel', { clientX, clientY, deltaY, ctrlKey: true, bubbles: true, cancelable: true });
  // Where no view takes the pinch, it enlarges the page.
  if (!target!.dispatchEvent(wheel)) event.preventDefault();
}

window.addEventListener('gesturestart', turnWheel);
window.addEventListener('gesturechange', turnWheel);
