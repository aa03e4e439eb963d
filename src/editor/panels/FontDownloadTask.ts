import type { FontRecord } from '@/models/records';
import { plainFileName } from '@/services/fileNames';
import { downloadFont, type FontDownload } from '@/services/fontDownload';

/** The dialogue that a task reports to, as long as it is open. */
export interface FontDownloadParent {
  setDownloadProgress(percent: number, index: number): void;
  setDownloadedFonts(font: FontRecord): void;
  setDownloadError(message: string, index: number): void;
}

/** Milliseconds from the moment when the file is in its place. */
const [ALMOST, INSTALLED] = [600, 1500];
const REFUSAL = 1000;

/** Brings one font when the dialogue says so. A second start only concerns fonts that failed. */
export class FontDownloadTask {
  private isDownloading = false;
  private isDownloaded = false;
  private download?: FontDownload;

  constructor(
    private font: FontRecord,
    private index: number,
    private parent: FontDownloadParent,
  ) {}

  /** Ends by the function that it answers. */
  listen(): () => void {
    EventEmitter.addListener('template-fonts-download-start', this.downloadFont);
    EventEmitter.addListener('template-fonts-download-cancel', this.cancelDownload);
    return () => {
      EventEmitter.removeListener('template-fonts-download-start', this.downloadFont);
      EventEmitter.removeListener('template-fonts-download-cancel', this.cancelDownload);
    };
  }

  private report = (percent: number) => this.parent.setDownloadProgress(percent, this.index);

  downloadFont = async () => {
    if (this.isDownloading || this.isDownloaded) return;
    this.isDownloading = true;
    const url = this.font.url?.split('?')[0];
    // Something is seen to happen before the refusal.
    if (!url || !plainFileName(this.font.file)) await new Promise((resolve) => setTimeout(resolve, REFUSAL));
    // The last percents are for the check and the move.
    this.download = downloadFont({ ...this.font, url }, (percent) => this.report(Math.min(percent, 98)));
    try {
      await this.download.done;
    } catch (error) {
      this.isDownloading = false;
      this.parent.setDownloadError((error as Error).message, this.index);
      return;
    }
    setTimeout(() => this.report(99), ALMOST);
    setTimeout(() => {
      this.isDownloading = false;
      this.isDownloaded = true;
      this.report(100);
      this.parent.setDownloadedFonts(this.font);
    }, INSTALLED);
  };

  cancelDownload = () => {
    this.download?.cancel();
    this.isDownloading = false;
  };
}
