import { type AbstractControl, FormArray, FormControl, FormGroup } from '@angular/forms';
import { signal } from '@angular/core';
import {
  type CodeAndTutorialsForm,
  episodesOf,
  formOfEpisodes,
  newEpisode,
} from '@features/publishing/shared/tutorials/index';
import type { TutorialEpisode } from '@kernel/records/tutorial';
import { type Course, isSame, mergeCourses } from './merge-courses';

const blankForm = () => {
  const form = formOfEpisodes([]);
  form.push(newEpisode());
  return form;
};

const BLANK = episodesOf(blankForm());

/** Only code keeps a language and a description. */
const tidy = (course: Course) => episodesOf(formOfEpisodes(course));

const partsIn = (form: CodeAndTutorialsForm) =>
  form.controls.map(({ controls }) => controls.parts.length);

/** Writes only what differs: whoever types elsewhere in the form goes on. */
function copy(from: AbstractControl, to: AbstractControl): void {
  if (to instanceof FormControl) {
    if (to.value !== from.value) to.setValue(from.value);
  } else if (to instanceof FormGroup || to instanceof FormArray) {
    for (const [name, control] of Object.entries(to.controls)) copy(from.get(name)!, control);
  }
}

/** The form in which a course is written. It follows what colleagues change, part by part. */
export class CourseDraft {
  readonly form = signal(blankForm());
  private stored: Course = [];
  /** What was sent last. Until an answer comes, it may be stored or not. */
  private unheard?: Course;
  readonly record = {
    changes: () => this.changes(),
    before: () => ({ course: this.stored }),
    settle: ({ course = this.stored }: { readonly course?: Course }) => {
      this.stored = course;
    },
  };

  get course(): TutorialEpisode[] {
    return episodesOf(this.form());
  }

  /** Shows the course as it is stored now. What the developer has changed stays. */
  follow(stored: Course): void {
    const theirs = tidy(stored);
    if (isSame(theirs, this.stored)) return;
    const { course } = this.merge(theirs);
    this.stored = theirs;
    this.write(course);
  }

  /** What was sent is stored now; what has been written since is another change. */
  settle(sent: Course): void {
    this.stored = tidy(sent);
    this.write(this.course);
  }

  clear(): void {
    this.stored = [];
    this.form.set(blankForm());
  }

  changes(): { readonly course?: Course } {
    return isSame(this.written, this.stored) ? {} : { course: this.course };
  }

  patchValue({ course }: { readonly course?: Course }): void {
    if (course) this.write(course);
  }

  send({ course }: { readonly course?: Course }): void {
    this.unheard = course && tidy(course);
  }

  othersChanges(stored: Course): readonly unknown[] {
    const theirs = tidy(stored);
    if (this.unheard && isSame(theirs, this.unheard)) this.stored = theirs;
    return this.merge(theirs).replaced;
  }

  /** The blank episode that a new course begins with is nothing yet. */
  private get written(): Course {
    const isBlank = this.stored.length === 0 && isSame(this.course, BLANK);
    return isBlank ? [] : tidy(this.course);
  }

  private merge(theirs: Course) {
    return mergeCourses({ before: this.stored, mine: this.written, theirs });
  }

  private write(course: Course): void {
    const form = formOfEpisodes(course);
    if (isSame(partsIn(form), partsIn(this.form()))) copy(form, this.form());
    else this.form.set(form);
  }
}
