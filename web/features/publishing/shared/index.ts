export { GenreBoxesComponent } from './genre-boxes/genre-boxes.component';
export { MadeWithFieldsComponent } from './made-with/made-with-fields.component';
export { RequirementsFieldsComponent } from './requirements/requirements-fields.component';
