export { LucideDynamicIcon, type LucideIcon } from './icon.directive';
export * from './icons';
