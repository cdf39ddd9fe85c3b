import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { CreateBugReportUseCase } from '@backend/bug-reports/create-bug-report.use-case';

interface Hooks {
  readonly onSuccess: () => void;
  readonly onError: (error: unknown) => void;
}

export const ReportBugStore = signalStore(
  withState<{ state: 'idle' | 'loading' }>({ state: 'idle' }),
  withMethods((store, createBugReportUseCase = inject(CreateBugReportUseCase)) => ({
    async createReport(report: string, hooks: Hooks): Promise<void> {
      patchState(store, { state: 'loading' });
      try {
        await createBugReportUseCase.execute({ report });
        hooks.onSuccess();
      } catch (error) {
        hooks.onError(error);
      } finally {
        patchState(store, { state: 'idle' });
      }
    },
  })),
);
