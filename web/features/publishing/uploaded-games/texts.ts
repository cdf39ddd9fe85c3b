/**
 * Shown while new images are too large; `$localize` resolves it when this module loads.
 */
export const REMOVE_LARGE_IMAGES = $localize`:@@uploaded-games.edit.todo.images:Remove the new images over 4MB`;
