/** Title of the toasts that tell of a change. */
export const SUCCESS = $localize`:@@uploaded-games.success:Success`;

export const REMOVE_LARGE_IMAGES = $localize`:@@uploaded-games.edit.todo.images:Remove the new images over 4MB`;
