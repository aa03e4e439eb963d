/*
 * Draws a sheet with two segments that write to different places. `Look` shows the values of
 * `page.watermark` and sends changes through `changeWatermark` of the canvas, whereas `Words`
 * takes no props and reads and writes the settings through hooks. Only the active segment is
 * mounted.
 */
import { useState } from 'react';

import { localFont } from '@/content/fonts/fontChoices';

import type { EditCallback } from '../../component';
import { ColorRow } from '../../controls/ColorRow';
import { FontList } from '../../controls/FontList';
import { SegmentTabs } from '../../controls/SegmentTabs';
import { TextField } from '../../controls/TextField';
import { PercentSlider, ValueSlider } from '../../controls/ValueSlider';
import { EditorSheet } from '../../workbench/EditorSheet';
import { PanelFooter } from '../../workbench/PanelFooter';
import { SheetHeader } from '../../workbench/SheetHeader';
import { usualSize } from '../kinds/watermark/record';
import { signatureOf, useWatermarkChange, useWatermarkSettings } from '../kinds/watermark/settings';
import type { SheetProps } from './tool';
import { coveredBelow, useToolSheet } from './useToolSheet';

/**
 * The distance by which the panel slides up, in points; the footer's `bottom` is derived from it,
 * too.
 */
const rise = 470;

const segments = [
  { value: 0, label: '签名' },
  { value: 1, label: '文本' },
];

/**
 * Edits the user's signature: its style on this page, and its text on all pictures. Opens when the user taps the
 * signature.
 */
export function SignaturePanel(props: SheetProps) {
  const { page, canvas } = props;
  const [segment, setSegment] = useState(0);
  const { sheet, hide } = useToolSheet(props, rise);
  // Passes on both the changed properties and `final`, so the canvas can tell a running change
  // from a finished one.
  const changeLook: EditCallback = (look, final) => canvas().changeWatermark(look, final);
  return (
    <EditorSheet ref={sheet} textInputOffset={380}>
      <SheetHeader hideRightIcon>
        <SegmentTabs segments={segments} active={segment} onSelect={setSegment} />
      </SheetHeader>
      {segment === 0 ? <Look look={page.watermark} onChange={changeLook} /> : <Words />}
      <PanelFooter subject="签名编辑" bottom={coveredBelow(rise)} onHide={hide} />
    </EditorSheet>
  );
}

/**
 * A page without a `watermark` shows the defaults: `usualSize`, white and the default font. The
 * `name` of a control is the property that it changes, so it has to match the field in `look`. The
 * opacity starts at 0.3, so the slider can't make the signature fully transparent.
 */
function Look({ look = {}, onChange }: { look: SheetProps['page']['watermark']; onChange: EditCallback }) {
  return (
    <>
      <ValueSlider
        name="size"
        subject="大小"
        minValue={25}
        maxValue={200}
        value={look.size ?? usualSize}
        onChange={onChange}
      />
      <ColorRow
        name="color"
        subject="颜色"
        includeOpacity={false}
        value={look.color ?? '#ffffff'}
        onChange={onChange}
      />
      <PercentSlider name="opacity" subject="透明度" minValue={0.3} value={look.opacity} onChange={onChange} />
      <FontList showSubject isScroll subject="字体" value={look.font ?? localFont('default')} onChange={onChange} />
    </>
  );
}

function Words() {
  const settings = useWatermarkSettings();
  const changeSettings = useWatermarkChange();
  // Until there are settings, the segment stays empty. The hooks have to come before this return,
  // as React needs them in the same order on each render.
  if (!settings) return null;
  // An empty name is saved only when editing ends: the signature then shows the account's user name. While the user is
  // typing, an empty field only means that a new name will follow.
  const change: EditCallback = (words, final) => {
    // If the user clears the name to type Bo, the empty value with `final` false is skipped, then
    // B and Bo are saved. Changes of the other field carry no `username`, which isn't equal to an
    // empty string, so they all pass, even when that field is emptied.
    if (final || words.username !== '') changeSettings(words);
  };
  // The first field leaves out the additional signature by blanking it in a copy of the settings,
  // so that it shows only the name.
  return (
    <>
      <TextField
        name="username"
        subject="你的昵称"
        value={signatureOf({ ...settings, signature: '' })}
        onChange={change}
      />
      <TextField name="signature" subject="附加签名" value={settings.signature} onChange={change} />
    </>
  );
}
