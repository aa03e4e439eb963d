import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { capture } from '@/platform/capture';
import { capturedView } from '@/platform/capturedView';
import { files } from '@/platform/files';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';

import { Poster, posterHeight, posterWidth } from './Poster';

export interface PosterFile {
  uri: string;
  /** The size of the file, in bytes. */
  size: number;
}

export interface SharePosterHandle {
  /** Returns the poster as a file. Rejects with an `Error` whose message can be shown to the user. */
  takeViewShot(): Promise<PosterFile>;
}

interface Props {
  ref: Ref<SharePosterHandle>;
  item: WorksRecord;
  currentImageIndex: number;
}

/** How long to wait for a picture that hasn't loaded when the poster is requested, in milliseconds. */
const PATIENCE = 1000;

function pictureToCome() {
  let resolve = () => {};
  const promise = new Promise<void>((settle) => (resolve = settle));
  return { promise, resolve };
}

/**
 * Renders the poster of a work off screen and captures it as a file. The file is created once, reused by later calls,
 * and deleted when the component unmounts.
 */
export function SharePoster({ ref, item, currentImageIndex: index }: Props) {
  const drawing = useRef<View>(null);
  const [picture] = useState(pictureToCome);
  const made = useRef<Promise<PosterFile>>(undefined);

  async function make(): Promise<PosterFile> {
    const late = new Promise<never>((_resolve, reject) => {
      setTimeout(() => reject(new Error('图片未加载完成，请等一会儿再试')), PATIENCE);
    });
    await Promise.race([picture.promise, late]);
    try {
      const width = posterWidth(item, index);
      const height = Math.round((width * posterHeight(item, index)) / Screen.width);
      const { uri } = await capture.view(drawing.current, { width, height, format: 'JPEG', quality: 0.92 });
      return { uri, size: await files.size(uri) };
    } catch {
      throw new Error('生成图片出了点问题，请稍候重试');
    }
  }
  useImperativeHandle(ref, () => ({
    takeViewShot() {
      made.current ??= make().catch((failure) => {
        made.current = undefined;
        throw failure;
      });
      return made.current;
    },
  }));
  useEffect(
    () => () => {
      made.current?.then(({ uri }) => files.remove(uri)).catch(() => undefined);
    },
    [],
  );

  return (
    <View style={styles.hidden}>
      <View ref={drawing} {...capturedView}>
        <Poster
          works={item}
          index={index}
          isForOthers
          onLoad={picture.resolve}
          onError={() => Tools.toast('图片加载出现了点小问题，请尝试重新点击分享试试')}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ hidden: { position: 'absolute', left: -10000 } });
