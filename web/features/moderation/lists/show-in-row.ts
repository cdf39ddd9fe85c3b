/** Brings a tab into sight where tabs scroll in one row, as they do on phones. */
export function showInRow(tab: HTMLElement): void {
  const row = tab.parentElement!;
  row.scrollLeft += tab.getBoundingClientRect().left - row.clientWidth / 3;
}
