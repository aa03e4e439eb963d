/** A part of an MP4 or MOV file; undefined when it isn't there, or the file ends before it does. */
async function findPart(file: Blob, wanted: string): Promise<Blob | undefined> {
  for (let at = 0; at + 16 <= file.size;) {
    const head = new DataView(await file.slice(at, at + 16).arrayBuffer());
    const name = String.fromCharCode(...[4, 5, 6, 7].map((place) => head.getUint8(place)));
    const size = head.getUint32(0);
    // 1: the size stands behind the name; 0: all the rest.
    const length = size === 1 ? Number(head.getBigUint64(8)) : size || file.size - at;
    if (length < 8 || at + length > file.size) return undefined;
    if (name === wanted) return file.slice(at, at + length);
    at += length;
  }
  return undefined;
}

const otherFormat = '浏览器播放不了这段视频，请转成H.264编码的MP4';

/** Why a browser can't play a video, and what helps, in words for the user. */
export async function videoFault(file: Blob, type: string): Promise<string> {
  if (!/mp4|quicktime/.test(type)) return otherFormat;
  const tracks = await (await findPart(file, 'moov'))?.arrayBuffer();
  if (!tracks) return '这段视频不完整，请重新下载或换一段';
  const said = new TextDecoder('latin1').decode(tracks);
  if (!said.includes('vide')) return '这个文件只有声音，没有画面，请换一段视频';
  return /hvc1|hev1/.test(said) ? '浏览器播放不了HEVC编码的视频，请转成H.264编码的MP4' : otherFormat;
}
