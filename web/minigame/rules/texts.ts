import { call } from './entry-points.ts';
import { removeWhere, type Fight, type TextObject } from './fight.ts';
import { FRAME_TIME } from './geometry.ts';
import { isPressed } from './pad.ts';

const CHARACTERS_A_SECOND = 40;
/** A spoken line goes away by itself after this long, and a little longer for each character. */
const SPEECH_STAYS = 1;
const SPEECH_STAYS_FOR_CHARACTER = 0.025;

type TextSetup = Pick<TextObject, 'font' | 'x' | 'y' | 'FullText'> & Partial<TextObject>;

export function newText(setup: TextSetup): TextObject {
  const text = {
    width: 544,
    scale: 1,
    Role: '',
    Voice: '',
    OnDone: '',
    WaitsConfirm: false,
    typed: 0,
    age: 0,
    lifetime: 0,
    ...setup,
  };
  if (!text.Voice) text.typed = text.FullText.length;
  return text;
}

/** The text in the box during the player's half of the turn. */
export function showInfo(fight: Fight, FullText: string, OnDone = ''): void {
  const WaitsConfirm = OnDone !== '';
  fight.texts.push(
    newText({
      font: 'DefaultFont',
      x: 48,
      y: 272,
      scale: 2,
      Role: 'InfoText',
      Voice: 'battletext',
      FullText,
      OnDone,
      WaitsConfirm,
    }),
  );
}

function isTyped(text: TextObject): boolean {
  return text.typed >= text.FullText.length;
}

/** Types a text further; answers whether confirm was meant for a text that is typed already. */
function type(fight: Fight, text: TextObject): boolean {
  const confirmed = isPressed(fight.pad, 'confirm');
  text.age += FRAME_TIME;
  if (isTyped(text)) return confirmed;

  const before = Math.floor(text.typed);
  text.typed += CHARACTERS_A_SECOND * FRAME_TIME;
  if (confirmed && text.age > 0.1) text.typed = text.FullText.length;
  const now = Math.floor(text.typed);
  // Every other character is heard; one voice for each would be a buzz.
  if (now > before && now % 2 === 0 && /\S/.test(text.FullText[now - 1] ?? '')) {
    fight.sounds.push(text.Voice);
  }
  return false;
}

export function runTexts(fight: Fight): void {
  let dismissed: TextObject | null = null;
  for (const text of fight.texts) {
    if (type(fight, text) && text.WaitsConfirm) dismissed = text;
  }
  removeWhere(fight.texts, ({ lifetime, age }) => lifetime > 0 && age >= lifetime);
  if (dismissed) {
    removeWhere(fight.texts, (text) => text === dismissed);
    call(fight, dismissed.OnDone);
  }
}

export function runSpeech(fight: Fight): void {
  const { speech } = fight;
  if (!speech) return;
  const confirmed = type(fight, speech);
  const length = speech.FullText.length;
  const stays = SPEECH_STAYS + length * (1 / CHARACTERS_A_SECOND + SPEECH_STAYS_FOR_CHARACTER);
  if (confirmed || speech.age > stays) fight.speech = null;
}
