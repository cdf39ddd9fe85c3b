/*
 * Holds the fixed choices that the filter panel offers, each as a label to read and a value that
 * goes into the filters. The labels are translated once, when the module is loaded, while the
 * values are the same in every language.
 */
import { COUNTRIES } from '@kernel/environment/countries';
import { ENGINES } from '@kernel/games/engines';
import type { DropdownOption } from '@ui-kit/dropdown/dropdown.component';

const same = (name: string): DropdownOption<string> => ({ label: name, value: name });

/**
 * The key of an engine is both its label and its value; 'no' stands for no choice.
 */
export const engineDropdownData: readonly DropdownOption<string>[] = [
  { label: $localize`:@@catalogue.search.noEngine:SELECT ENGINE`, value: 'no' },
  ...Object.keys(ENGINES).map(same),
];

export const intervalDropdownData: readonly DropdownOption<string>[] = [
  { label: $localize`:@@catalogue.search.interval.always:Always`, value: 'always' },
  { label: $localize`:@@catalogue.search.interval.day:Last day`, value: '1d' },
  { label: $localize`:@@catalogue.search.interval.week:Last week`, value: '7d' },
  { label: $localize`:@@catalogue.search.interval.month:Last month`, value: '30d' },
  { label: $localize`:@@catalogue.search.interval.months:Last 3 months`, value: '90d' },
  { label: $localize`:@@catalogue.search.interval.year:Last year`, value: '365d' },
];

/**
 * The sort works on the new array made here, so `COUNTRIES` keeps its own order.
 */
export const countriesDropdownData: readonly DropdownOption<string>[] = [
  { label: $localize`:@@catalogue.search.noCountry:Select country`, value: 'null' },
  ...COUNTRIES.map(({ name, code }) => ({ label: name, value: code })),
].sort((one, other) => one.label.localeCompare(other.label));

/**
 * `ORDERS` in the title builder has the same keys; a value it lacks leaves the title without its
 * sort.
 */
export const orders = [
  { label: $localize`:@@catalogue.search.orderBy.launchDate:Launch date`, value: 'launchDate' },
  { label: $localize`:@@catalogue.search.orderBy.score:Score`, value: 'score' },
  { label: $localize`:@@catalogue.search.orderBy.downloads:Downloads`, value: 'downloads' },
];

/** As the back end reads them. */
export const teamSizes = [
  { label: $localize`:@@catalogue.search.teamSize.any:Any`, value: 'any' },
  ...['1', '2-5', '6-10', '11+'].map(same),
];
