import { openAuthSessionAsync } from 'expo-web-browser';

/**
 * Opens a page of the service in the phone's browser, until the page navigates to `wayBack`. Resolves with the query
 * parameters of that address, or with undefined if the user has closed the page. Rejects if there is no browser.
 */
export async function visit(address: string, wayBack: string): Promise<URLSearchParams | undefined> {
  const outcome = await openAuthSessionAsync(`${address}&back=${encodeURIComponent(wayBack)}`, wayBack, {
    // In a separate task, Android would show a page again that was left open earlier, such as the payment page of
    // another order.
    createTask: false,
  });
  return outcome.type === 'success' ? new URL(outcome.url).searchParams : undefined;
}
