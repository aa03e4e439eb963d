/** The app itself: versions, settings, feedback, complaints. */
import { at, type Bases, type Page } from './endpoint';
import type { UserRecord } from './people';

/** A complaint about a person: what they published, or what they write in private. */
export interface Report {
  content: string[];
  user_id: number | string;
  works_id?: number;
  conv_id?: string;
}

/** A line of a person's talk with the makers of the app. */
export interface FeedbackRecord {
  id: number;
  user_id: number;
  user?: Pick<UserRecord, 'user_id' | 'username' | 'avatar'>;
  content: string;
  /** Unix seconds. */
  create_at: number;
  /** What it answers. */
  reply_id?: number;
  reply?: { user?: Pick<UserRecord, 'username'> };
}

/** How the app is recommended to others. */
export interface AppShareRecord {
  subject: string;
  description: string;
  url: string;
  image: string;
  /** The line over the apps to choose from. */
  shareTips?: string;
}

/** What the servers switch on and off, and show. */
export interface ServerConfig {
  /** Absent: on. */
  enableWechat?: boolean;
  enableTips?: boolean;
  enableDonate?: boolean;
  promotion?: { qrIcon?: string; logoIcon?: string };
  splash?: LaunchSplash;
}

/** A picture for the start of the app. */
export interface LaunchSplash {
  images: string[];
  /** Unix seconds. */
  endAt: number;
  [field: string]: unknown;
}

export const applicationEndpoints = ({ host }: Bases) => ({
  report: at<Report & { sendId: string }, object>(`${host}works/report`),
  checkVersion: at<object, Record<string, any>>(`${host}checkVersion`),
  getConfig: at<object, ServerConfig>(`${host}getConfig`),
  feedback: at<{ feedback: string; sendId: string }, { feedback?: FeedbackRecord }>(`${host}feedback`),
  getFeedbacks: at<Page, { feedbacks?: FeedbackRecord[] }>(`${host}feedback/list`),
  deleteFeedbacks: at<{ feedback_id: number }, object>(`${host}feedback/delete`),
  /** A fault that nobody at the phone can mend. */
  error: at<{ error: string }, object>(`${host}tools/error`),
});
