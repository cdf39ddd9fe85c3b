import type { Project } from '../project/project.ts';

/** Two of the same sound closer together than this would only be louder. */
const APART = 0.04;
const FADE = 0.03;

/** The object kind `Audio`: sounds by name, and the music under the tag "Music". */
export class Sounds {
  readonly #context = new AudioContext();
  readonly #sounds = new Map<string, AudioBuffer>();
  readonly #playedAt = new Map<string, number>();
  readonly #effects = this.#context.createGain();
  readonly #music = this.#context.createGain();
  #track: AudioBufferSourceNode | null = null;
  #hasMusic = false;

  constructor() {
    const limiter = this.#context.createDynamicsCompressor();
    this.#effects.gain.value = 0.5;
    this.#music.gain.value = 0;
    this.#effects.connect(limiter);
    this.#music.connect(limiter);
    limiter.connect(this.#context.destination);
  }

  /** Reads all sounds. A browser that cannot play one goes without it. */
  async load(project: Project, open: (path: string) => Promise<Response>): Promise<void> {
    const names = [...project.sounds, project.music].filter(Boolean);
    await Promise.all(
      names.map(async (name) => {
        try {
          const file = await open(`media/${name}.ogg`);
          const sound = await this.#context.decodeAudioData(await file.arrayBuffer());
          this.#sounds.set(name, sound);
          if (name === project.music) this.#startMusic(sound);
        } catch {
          // The game is whole without sound.
        }
      }),
    );
  }

  wake(): void {
    // Phones interrupt sounds for a call, and some let them go on only with the next touch.
    if (this.#context.state !== 'running') this.#context.resume().catch(() => undefined);
  }

  sleep(): void {
    void this.#context.suspend();
  }

  close(): void {
    void this.#context.close();
  }

  play(name: string): void {
    const buffer = this.#sounds.get(name.toLowerCase());
    const now = this.#context.currentTime;
    if (!buffer || now - (this.#playedAt.get(name) ?? -1) < APART) return;
    this.#playedAt.set(name, now);
    const source = this.#context.createBufferSource();
    source.buffer = buffer;
    source.connect(this.#effects);
    source.start();
  }

  /** Silences the music or lets it be heard again; it starts anew for a new fight. */
  setMusic(on: boolean): void {
    if (on === this.#hasMusic) return;
    this.#hasMusic = on;
    this.#music.gain.setTargetAtTime(on ? 0.3 : 0, this.#context.currentTime, FADE);
  }

  restartMusic(): void {
    const buffer = this.#track?.buffer;
    if (buffer) this.#startMusic(buffer);
  }

  #startMusic(buffer: AudioBuffer): void {
    this.#track?.stop();
    this.#track = this.#context.createBufferSource();
    this.#track.buffer = buffer;
    this.#track.loop = true;
    this.#track.connect(this.#music);
    this.#track.start();
  }
}
