/** Endpoints for the app itself: versions, settings, feedback, complaints. */
import { at, type Bases, type Page } from './endpoint';
import type { UserRecord } from './people';

/** A complaint about a user: about a work, or about private messages. */
export interface Report {
  content: string[];
  user_id: number | string;
  works_id?: number;
  conv_id?: string;
}

/** A message between a user and the app's support. */
export interface FeedbackRecord {
  id: number;
  user_id: number;
  user?: Pick<UserRecord, 'user_id' | 'username' | 'avatar'>;
  content: string;
  /** The time at which the message was written, in Unix seconds. */
  create_at: number;
  /** The id of the message that this one answers. */
  reply_id?: number;
  reply?: { user?: Pick<UserRecord, 'username'> };
}

/** What is shared when a user recommends the app to others. */
export interface AppShareRecord {
  subject: string;
  description: string;
  url: string;
  image: string;
  /** The heading above the apps in the share panel. */
  shareTips?: string;
}

/** Features that the server switches on and off, and content that it shows. */
export interface ServerConfig {
  /** Whether the iOS app offers to sign in with accounts at other companies. True by default. */
  enableWechat?: boolean;
  enableTips?: boolean;
  enableDonate?: boolean;
  promotion?: { qrIcon?: string; logoIcon?: string };
  splash?: LaunchSplash;
}

/** A picture to show when the app starts. */
export interface LaunchSplash {
  images: string[];
  /** The time from which the picture is no longer shown, in Unix seconds. */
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
  /** Reports an error to the developers. */
  error: at<{ error: string }, object>(`${host}tools/error`),
});
