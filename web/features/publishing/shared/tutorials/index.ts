export { episodeHeading, partHeading, titledEpisode, titledPart } from './headings';
export {
  type CodeAndTutorialsForm,
  episodesOf,
  formOfEpisodes,
  newEpisode,
} from './tutorial-forms';
