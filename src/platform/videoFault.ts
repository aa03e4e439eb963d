/** Whether a file is an MP4 or MOV video, the formats that every phone and browser can play. */
export const isFilm = async (file: Blob) => (await file.slice(4, 8).text()) === 'ftyp';

/** Returns the parts (boxes) of an MP4 or MOV file by their names, or undefined if the file is truncated. */
async function partsOf(file: Blob): Promise<Map<string, Blob> | undefined> {
  const parts = new Map<string, Blob>();
  for (let at = 0; at + 16 <= file.size;) {
    const head = new DataView(await file.slice(at, at + 16).arrayBuffer());
    const name = String.fromCharCode(...[4, 5, 6, 7].map((index) => head.getUint8(index)));
    const size = head.getUint32(0);
    // If the size is 1, the actual size follows the name. If it is 0, the part extends to the end of the file.
    const length = size === 1 ? Number(head.getBigUint64(8)) : size || file.size - at;
    if (length < 8 || at + length > file.size) return undefined;
    parts.set(name, file.slice(at, at + length));
    at += length;
  }
  return parts;
}

export const unreadableVideo = '视频读取失败，请检查网络和存储空间后重试';
export const otherFormat = '不支持这种格式的视频，请转成H.264编码的MP4';

/** Returns why a video is rejected and what the user can do, as a message for the user. */
export async function videoFault(file: Blob): Promise<string> {
  if (!(await isFilm(file))) return otherFormat;
  const tracks = await (await partsOf(file))?.get('moov')?.arrayBuffer();
  if (!tracks) return '这段视频不完整，请重新下载或换一段';
  const said = new TextDecoder('latin1').decode(tracks);
  if (!said.includes('vide')) return '这个文件只有声音，没有画面，请换一段视频';
  return /hvc1|hev1/.test(said) ? '浏览器播放不了HEVC编码的视频，请转成H.264编码的MP4' : otherFormat;
}
