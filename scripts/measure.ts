/** Measures the figures of `npm run bench` in the built app. */
import { cpus, loadavg } from 'node:os';

import { withApp } from '../e2e/withApp';
import { measureChat } from './measure/chat';
import { measureEditor } from './measure/editor';
import { measureFirstPage } from './measure/firstPage';
import { measureList } from './measure/list';
import { measureMarkupEditor } from './measure/markupEditor';
import { measureService } from './measure/service';
import { measureViewer } from './measure/viewer';

/**
 * Counts a megabyte as 1,000,000 bytes, so 6,291,456 bytes read "6.3 MB". The script size below is
 * divided by 1024 instead.
 */
const megabytes = (bytes: number) => `${(bytes / 1e6).toFixed(1)} MB`;
/**
 * Short times keep a decimal because their marks do: 2.23 becomes "2.2 ms", but 187.4 becomes "187
 * ms".
 */
const milliseconds = (time: number) => `${time.toFixed(time < 20 ? 1 : 0)} ms`;

async function measureApp() {
  // The names are the keys, so a repeated name would replace the earlier row. The rows print in
  // the order they were added, which matters because a name that starts with "…" continues the one
  // above it.
  const figures: Record<string, { ours: string; mark: string; load: string }> = {};
  /**
   * Adds a figure, with the load of the machine. If the load is higher than the number of processors, the measured
   * times are too long.
   */
  const note = (name: string, ours: string, mark: string) => {
    // This is the average load of the last minute, read when the figure is noted, which is after
    // its measurement has ended.
    figures[name] = { ours, mark, load: `${loadavg()[0].toFixed(1)} on ${cpus().length}` };
  };

  // Each measurement is awaited before the next starts, so that they don't compete for the
  // processor. They share one app, and what one adds to its service is still there for those that
  // follow.
  await withApp(async (app) => {
    const page = await app.openAs(0);
    const { size, time, picture } = await measureFirstPage(page);
    note('script sent before the first picture of the feed', `${(size / 1024).toFixed(0)} KB`, '300 KB');
    note('from opening over Wi-Fi to usable', `${(time / 1000).toFixed(2)} s`, '0.9 s');
    note('… to the first picture on the screen', `${(picture / 1000).toFixed(2)} s`, '0.5 s');

    const editor = await measureEditor(app);
    note('script memory with a page of ten photos and ten verses', megabytes(editor.memory), '6 MB');
    // "level" is no limit of its own: this figure should be about as high as the one noted before
    // it.
    note('… once it has been dragged about and made into pictures', megabytes(editor.memoryLater), 'level');
    note('script for each move of a component, on average', milliseconds(editor.dragged.average), '2.2 ms');
    note('… at worst', milliseconds(editor.dragged.worst), '5.7 ms');
    note('… the longest time between two frames', milliseconds(editor.dragged.longestGap), '17 ms');
    note('… frames lost in 180 moves', String(editor.dragged.lostFrames), '0');
    // Expects the time at full speed first and the slowed one second: [48.3, 190.2] becomes "48
    // ms, 190 ms slowed".
    const withSlowed = (times: number[]) => `${times.map(milliseconds).join(', ')} slowed`;
    note('from the press to the picture file, after a rest', milliseconds(editor.rested), '50 ms');
    note(
      '… right after a change, also with a processor slowed 4 times',
      withSlowed(editor.changed),
      '50 ms, 200 slowed',
    );
    note('… a second after opening', withSlowed(editor.opened), '55 ms, 200 slowed');
    note('longest time between frames once a finger lifts and goes on', withSlowed(editor.draggedOn), '50 ms slowed');
    note("from the app's address to the whole page", withSlowed(editor.whole), '3000 ms slowed');

    const markup = await measureMarkupEditor(app);
    note('markup editor: script for each move of a component', milliseconds(markup.dragged.average), '2.2 ms');
    note('markup editor: frames lost in 180 moves', String(markup.dragged.lostFrames), '0');
    note('markup editor: from the press to the picture file, after a rest', milliseconds(markup.rested), '50 ms');
    note('markup editor: … right after a change', milliseconds(markup.changed), '90 ms');

    // This adds 1,000 works to the service, so the opening times above are taken before it.
    const list = await measureList(app);
    note('1,000 works scrolled: the longest time between frames', milliseconds(list.longestGap), '50 ms');
    note('… and the longest work for one', milliseconds(list.longestWork), '50 ms');
    note('… memory after 100 and after all', `${megabytes(list.memoryAtFirst)}, ${megabytes(list.memory)}`, 'level');

    const viewer = await measureViewer(app);
    note('200 works leafed through: the longest frame', milliseconds(viewer.longestFrame), '50 ms');
    note('… memory after 20 and after all', `${megabytes(viewer.memoryAtFirst)}, ${megabytes(viewer.memory)}`, 'level');

    const chat = await measureChat(app);
    note('a talk of 10,000 messages, from the tap to its end', milliseconds(chat.opening), '500 ms');
    note('… scrolled back to its beginning: the longest frame', milliseconds(chat.longestFrame), '50 ms');
    note('… memory after 500 and after all', `${megabytes(chat.memoryAtFirst)}, ${megabytes(chat.memory)}`, 'level');
    // Printed only at the end, so an error in any measurement above leaves no table.
    console.table(figures);
  });
}

async function measure() {
  // The argument "service" skips the app. Anything else, or no argument, measures both, one after
  // the other.
  if (process.argv[2] !== 'service') await measureApp();
  await measureService();
}

void measure();
