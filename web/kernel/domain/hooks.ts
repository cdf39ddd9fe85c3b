/** How a page hears the end of what it asked its store for: the page chooses texts and ways. */
export interface Hooks<Failure = Error, Result = void> {
  readonly onSuccess: (result: Result) => void;
  readonly onError: (failure: Failure) => void;
}
