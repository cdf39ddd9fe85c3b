export { DialogReportComment } from './dialog-report-comment.component';
export { DialogReportUser } from './dialog-report-user.component';
