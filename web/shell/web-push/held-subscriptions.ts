/** Those of the whole browser: each language of the site has a service worker of its own. */
export async function heldSubscriptions(): Promise<PushSubscription[]> {
  // Browsers that let the site store nothing refuse.
  const workers = await navigator.serviceWorker?.getRegistrations().catch(() => []);
  const held = await Promise.all(
    (workers ?? []).map((worker) => worker.pushManager?.getSubscription()),
  );
  return held.filter((subscription) => subscription != null);
}

/** Whoever comes next to this browser gets nothing that was meant for who has signed out. */
export async function endSubscriptions(): Promise<void> {
  const held = await heldSubscriptions();
  await Promise.all(held.map((subscription) => subscription.unsubscribe()));
}
