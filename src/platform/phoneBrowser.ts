import { openAuthSessionAsync } from 'expo-web-browser';

/**
 * Shows a page of the server in the phone's browser until it leads to `wayBack`, and answers what it tells there;
 * undefined when somebody has closed or left it. Rejects when there is no browser.
 */
export async function visit(address: string, wayBack: string): Promise<URLSearchParams | undefined> {
  const outcome = await openAuthSessionAsync(`${address}&back=${encodeURIComponent(wayBack)}`, wayBack, {
    // In a task of its own Android would show again what was left open there, such as the cashier of another order.
    createTask: false,
  });
  return outcome.type === 'success' ? new URL(outcome.url).searchParams : undefined;
}
