export interface WebPageProps {
  /** An http or https address; others stay blank. */
  uri: string;
  /** Hears the page's own title when it is there. */
  onTitle?: (title: string) => void;
}
