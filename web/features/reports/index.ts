export { DialogReportComment } from './dialog-report-comment.component';
export { DialogReportGame } from './dialog-report-game.component';
export { DialogReportJam } from './dialog-report-jam.component';
export { DialogReportUser } from './dialog-report-user.component';
