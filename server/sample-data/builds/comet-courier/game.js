/**
 * Runs an arcade game on the page's canvas: a ship collects parcels, dodges comets and is paid for
 * flying close to planets. Input handlers record held keys and the pointer and switch `mode`
 * between title, playing, paused and over. Once per animation frame, `frame` measures the time
 * passed, lets `update` move the world while playing, and has `draw` paint it from scratch. Both
 * work on the shared `game` object, which `newGame` replaces at each new start. Positions are in
 * world units, which `fit` maps to the pixels of the canvas.
 */
const canvas = document.querySelector('canvas');
const pen = canvas.getContext('2d');
/**
 * Merely reading localStorage can throw in a sandboxed frame, so it is tried once here. Later uses
 * go through `?.` and the game runs without a stored record.
 */
const storage = (() => {
  try {
    return window.localStorage;
  } catch {
    return null; // Some frames may not keep anything.
  }
})();

const TEXTS = {
  en: {
    how: 'Collect parcels, then fly close to a planet to deliver them.',
    more: 'Six parcels at once earn far more than six single ones. Comets take them all.',
    start: 'Tap or press space',
    over: 'Return to sender',
    best: 'Best',
    paused: 'Paused',
  },
  es: {
    how: 'Recoge paquetes y pasa cerca de un planeta para entregarlos.',
    more: 'Seis paquetes juntos valen mucho más que seis sueltos. Los cometas se los llevan.',
    start: 'Toca o pulsa espacio',
    over: 'Devuelto al remitente',
    best: 'Récord',
    paused: 'Pausa',
  },
}[navigator.language?.startsWith('es') ? 'es' : 'en'];

// The size of the world; things keep theirs, and upright screens see less to the sides.
let width;
/**
 * Follows from the canvas's proportions, in world units. A canvas of 1200 by 800 CSS pixels at
 * density 2 has 2400 by 1600 pixels; with width 960 the scale is 2.5 and the height 640.
 */
let height;
let scale;
function fit() {
  width = canvas.clientWidth < canvas.clientHeight ? 560 : 960;
  // Caps the pixels to be filled on very dense screens; the world's size does not depend on it.
  const density = Math.min(window.devicePixelRatio || 1, 2);
  canvas.width = canvas.clientWidth * density;
  canvas.height = canvas.clientHeight * density;
  scale = canvas.width / width;
  height = canvas.height / scale;
}
addEventListener('resize', fit);
// Has to run before `newGame` below, which places the ship by width and height.
fit();

const random = (low, high) => low + Math.random() * (high - low);
const near = (a, b, distance) => Math.hypot(a.x - b.x, a.y - b.y) < distance;

let sound;
/**
 * Plays one note that fades out. `slide` is the factor the pitch reaches by the end: 440 with
 * slide 2 ends at 880, an octave higher.
 */
function beep(pitch, length = 0.09, shape = 'triangle', slide = 1) {
  // Made at the first sound, which comes from a key or pointer press, because browsers hold back
  // audio until the user has acted.
  sound ??= new AudioContext();
  const tone = new OscillatorNode(sound, { type: shape, frequency: pitch });
  const volume = new GainNode(sound, { gain: 0.07 });
  const now = sound.currentTime;
  tone.frequency.exponentialRampToValueAtTime(pitch * slide, now + length);
  // An exponential ramp cannot reach zero, so it ends at a volume too low to hear.
  volume.gain.exponentialRampToValueAtTime(0.001, now + length);
  tone.connect(volume).connect(sound.destination);
  tone.start(now);
  tone.stop(now + length);
}

/**
 * x is in world units up to the wider world, so an upright screen shows part of them; y is a
 * fraction of the height and therefore survives a resize.
 */
const stars = Array.from({ length: 110 }, () => ({
  x: random(0, 960),
  y: random(0, 1),
  depth: random(0.15, 1),
}));
const keys = new Set();
/**
 * Where the ship should fly, in world units, or null while the keys steer.
 */
let pointer = null;
/**
 * A missing or unreadable record turns into 0.
 */
let best = Number(storage?.getItem('comet-courier-best')) || 0;
let mode = 'title';
let game = newGame();

/**
 * `safe` counts down the seconds in which comets cannot hit, so a new game starts with one such
 * second. `next` holds the seconds until the next thing of each kind appears.
 */
function newGame() {
  return {
    ship: { x: width / 2, y: height * 0.75, tilt: 0 },
    parcels: [],
    comets: [],
    planets: [],
    sparks: [],
    carried: 0,
    shields: 3,
    score: 0,
    time: 0,
    safe: 1,
    next: { parcel: 0.4, comet: 2, planet: 5 },
  };
}

/**
 * Resumes a paused game as it was; from the title or the end it starts a new one. While playing it
 * does nothing, so taps that steer do not restart.
 */
function press() {
  if (mode === 'playing') return;
  if (mode !== 'paused') game = newGame();
  mode = 'playing';
  beep(440, 0.15, 'triangle', 2);
}
addEventListener('keydown', (event) => {
  keys.add(event.code);
  // Keeps arrows and space from scrolling the page. It comes before the check for repeats, since a
  // held key would scroll too.
  if (/^(Arrow|Space)/.test(event.code)) event.preventDefault();
  if (event.repeat) return;
  if (event.code === 'Space' || event.code === 'Enter') press();
  // Toggles between playing and paused; the title and the end are not in the table and stay as
  // they are.
  if (event.code === 'KeyP' || event.code === 'Escape')
    mode = { playing: 'paused', paused: 'playing' }[mode] ?? mode;
});
addEventListener('keyup', (event) => keys.delete(event.code));
// A key released while another window has the focus sends no keyup here, so it would count as held
// until pressed again.
addEventListener('blur', () => {
  keys.clear();
  if (mode === 'playing') mode = 'paused';
});
const point = (event) => {
  // A finger would hide the ship, so the ship flies a little above it.
  const lift = event.pointerType === 'touch' ? 70 : 0;
  // Turns CSS pixels into world units. One ratio serves both axes because the height is derived
  // from the same scale; it expects the canvas to begin at the viewport's top left corner.
  const ratio = width / canvas.clientWidth;
  pointer = { x: event.clientX * ratio, y: event.clientY * ratio - lift };
};
canvas.addEventListener('pointerdown', (event) => (point(event), press()));
canvas.addEventListener('pointermove', point);

/**
 * Throws sparks in random directions from one point; `life` is in seconds and also sets their size
 * when drawn.
 */
function burst(x, y, color, count) {
  for (let index = 0; index < count; index++) {
    const turn = random(0, Math.PI * 2);
    const speed = random(40, 240);
    game.sparks.push({
      x,
      y,
      color,
      life: random(0.3, 0.8),
      vx: Math.cos(turn) * speed,
      vy: Math.sin(turn) * speed,
    });
  }
}

function steer(ship, seconds) {
  const held = (...codes) => codes.some((code) => keys.has(code));
  // Booleans subtract to 1, 0 or -1, so opposite keys cancel out.
  const x = held('ArrowRight', 'KeyD') - held('ArrowLeft', 'KeyA');
  const y = held('ArrowDown', 'KeyS') - held('ArrowUp', 'KeyW');
  // Keys take over from the pointer until it moves or presses again.
  if (x || y) pointer = null;
  // The share of the remaining way covered in this step, about 0.13 for 16 ms. The exponential
  // makes two short steps cover as much as one of double length, so the flight feels alike at any
  // frame rate.
  const pull = 1 - Math.exp(-9 * seconds);
  const dx = pointer ? (pointer.x - ship.x) * pull : x * 430 * seconds;
  const dy = pointer ? (pointer.y - ship.y) * pull : y * 430 * seconds;
  ship.x = Math.min(width - 24, Math.max(24, ship.x + dx));
  ship.y = Math.min(height - 30, Math.max(40, ship.y + dy));
  // Leans towards the sideways speed, with the full half radian from 400 units a second on; the
  // keys' 430 reach it.
  ship.tilt += (Math.max(-1, Math.min(1, dx / seconds / 400)) * 0.5 - ship.tilt) * pull;
}

/**
 * Counts down and lets things in above the upper edge. `pace` shortens the waits for parcels and
 * comets, but not for planets: at pace 2 a comet's wait of 0.5 to 1.2 seconds lasts 0.25 to 0.6.
 */
function appear(seconds, pace) {
  const { next } = game;
  for (const kind in next) next[kind] -= seconds * (kind === 'planet' ? 1 : pace);
  if (next.parcel < 0) {
    game.parcels.push({
      x: random(60, width - 60),
      y: -30,
      turn: random(0, 6),
      speed: random(90, 150),
    });
    next.parcel = random(0.5, 1.1);
  }
  // A comet keeps the pace of the moment it appeared, while `update` applies the current pace to
  // parcels.
  if (next.comet < 0) {
    game.comets.push({
      x: random(0, width),
      y: -60,
      size: random(14, 34),
      vx: random(-90, 90),
      speed: random(170, 300) * pace,
    });
    next.comet = random(0.5, 1.2);
  }
  if (next.planet < 0) {
    const isLeft = Math.random() < 0.5;
    game.planets.push({
      x: isLeft ? random(40, 150) : width - random(40, 150),
      y: -110,
      size: random(48, 76),
      hue: random(0, 360),
      speed: 85,
      wait: 0,
    });
    next.planet = random(5, 7.5);
  }
}

/**
 * Pays by the square of the load: six parcels at once earn 360, six single ones 60. The load is
 * emptied last because the pay, the notes and the sparks depend on it; once it is 0, the planet
 * does not pay again on the next frame.
 */
function deliver(planet) {
  const pay = game.carried ** 2 * 10;
  game.score += pay;
  planet.thanks = `+${pay}`;
  for (let index = 0; index < Math.min(game.carried, 8); index++) {
    setTimeout(() => beep(520 * 1.12 ** index, 0.12), index * 60);
  }
  burst(planet.x, planet.y, '#ffd95e', 12 + game.carried * 6);
  game.carried = 0;
}

/**
 * Advances the world by one step. Things that were hit are marked as taken and filtered out after
 * the loops, so no list changes while it is being walked.
 */
function update(seconds) {
  const { ship } = game;
  game.time += seconds;
  game.safe -= seconds;
  const pace = 1 + game.time / 70;
  steer(ship, seconds);
  appear(seconds, pace);

  for (const parcel of game.parcels) {
    parcel.y += parcel.speed * pace * seconds;
    parcel.turn += seconds * 2;
    if (near(parcel, ship, 40)) {
      parcel.taken = true;
      game.carried++;
      beep(330 + game.carried * 45, 0.08);
      burst(parcel.x, parcel.y, '#ffb36b', 6);
    }
  }
  for (const planet of game.planets) {
    planet.y += planet.speed * seconds;
    // The same 46 units make the halo that `draw` paints around a planet, so the halo shows how
    // close is close enough.
    if (game.carried && near(planet, ship, planet.size + 46)) deliver(planet);
  }
  for (const comet of game.comets) {
    comet.x += comet.vx * seconds;
    comet.y += comet.speed * seconds;
    // A hit renews `safe` at once, so one comet, or several together, cost a single shield. This
    // also makes the shields reach exactly 0, which the check for the end relies on.
    if (game.safe < 0 && near(comet, ship, comet.size + 15)) {
      comet.taken = true;
      game.safe = 1.6;
      game.shields--;
      burst(ship.x, ship.y, '#ff6b5e', 30 + game.carried * 4);
      game.carried = 0;
      beep(180, 0.4, 'sawtooth', 0.3);
    }
  }
  for (const spark of game.sparks) {
    spark.x += spark.vx * seconds;
    spark.y += spark.vy * seconds;
    spark.life -= seconds;
  }
  // The margin of 130 lets even the largest planet with its halo, 76 + 46 = 122 units, leave the
  // screen before it is dropped.
  const isHere = (thing) => !thing.taken && thing.y < height + 130;
  game.parcels = game.parcels.filter(isHere);
  game.comets = game.comets.filter(isHere);
  game.planets = game.planets.filter(isHere);
  game.sparks = game.sparks.filter(({ life }) => life > 0);
  if (!game.shields) {
    mode = 'over';
    if (game.score > best) storage?.setItem('comet-courier-best', String((best = game.score)));
  }
}

/**
 * Runs `draw` with the origin moved to x and y, so that shapes can be written around 0, 0; the
 * former transform is restored afterwards.
 */
function at(x, y, draw, turn = 0, size = 1) {
  pen.save();
  pen.translate(x, y);
  pen.rotate(turn);
  pen.scale(size, size);
  draw();
  pen.restore();
}
function shape(color, path) {
  pen.fillStyle = color;
  pen.fill(new Path2D(path));
}
function disc(x, y, radius, color) {
  pen.fillStyle = color;
  pen.beginPath();
  pen.arc(x, y, radius, 0, Math.PI * 2);
  pen.fill();
}
/**
 * The last argument of fillText squeezes a long text to fit, which matters on narrow, upright
 * screens.
 */
function write(text, x, y, size, color = '#fff6dc', align = 'center') {
  pen.font = `700 ${size}px ui-rounded, "Trebuchet MS", system-ui, sans-serif`;
  pen.textAlign = align;
  pen.fillStyle = color;
  pen.fillText(text, x, y, width - 40);
}
function box() {
  shape('#e89b52', 'M-13-11H13V12H-13Z');
  shape('#c97a36', 'M-13 6H13V12H-13Z');
  shape('#fff2d0', 'M-3-11H3V12H-3ZM-13-2H13V3H-13Z');
}

function drawShip({ x, y, tilt }) {
  // The load trails below the ship, each parcel swinging further against the tilt. Beyond 12 it
  // still counts but is not drawn.
  for (let index = 0; index < Math.min(game.carried, 12); index++) {
    at(x - tilt * (index + 1) * 10, y + 44 + index * 17, box, tilt * 0.6, 0.62);
  }
  // Blinks the ship while it cannot be hit, by skipping every other twelfth of a second. The
  // parcels are already drawn and stay visible.
  if (game.safe > 0 && Math.floor(game.time * 12) % 2) return;
  at(
    x,
    y,
    () => {
      const flame = 24 + Math.sin(performance.now() / 30) * 7;
      shape('#ffd95e', `M-8 20Q0 ${20 + flame * 1.5} 8 20Z`);
      shape('#ff6b5e', 'M-10 8-24 24-9 21ZM10 8 24 24 9 21Z');
      shape('#fff6dc', 'M0-32C15-20 15 6 9 22H-9C-15 6-15-20 0-32Z');
      shape('#ff6b5e', 'M0-32C6-27 9-21 11-15H-11C-9-21-6-27 0-32Z');
      disc(0, -3, 7, '#2a6f97');
      disc(-2, -5, 2.5, '#bfe9ff');
    },
    tilt,
  );
}

function draw() {
  // Sets the transform anew for each frame, as resizing a canvas resets it; from here on
  // everything is in world units.
  pen.setTransform(scale, 0, 0, scale, 0, 0);
  const sky = pen.createLinearGradient(0, 0, 0, height);
  sky.addColorStop(0, '#0b1026');
  sky.addColorStop(0.6, '#1d2358');
  sky.addColorStop(1, '#4a2c6d');
  pen.fillStyle = sky;
  pen.fillRect(0, 0, width, height);
  for (const star of stars) {
    // Depth sets speed, size and brightness, so bright stars pass faster. The remainder wraps them
    // round: 0.9 at depth 1 after 2 seconds gives 1.14, hence 0.14 of the height.
    const y = ((star.y + game.time * 0.12 * star.depth) % 1) * height;
    disc(star.x, y, star.depth * 1.7, `rgba(255,255,255,${star.depth})`);
  }
  for (const { x, y, size, hue, thanks } of game.planets) {
    disc(x, y, size + 46, `hsla(${hue},80%,75%,${game.carried ? 0.16 : 0.06})`);
    disc(x, y, size, `hsl(${hue},60%,62%)`);
    disc(x - size * 0.28, y - size * 0.3, size * 0.55, `hsl(${hue},70%,70%)`);
    at(
      x,
      y,
      () => {
        pen.strokeStyle = `hsl(${hue + 40},80%,80%)`;
        pen.lineWidth = 7;
        pen.beginPath();
        // Just the lower part of the ellipse, so the ring seems to pass in front of the planet.
        pen.ellipse(0, 0, size * 1.5, size * 0.36, 0, 0.25, Math.PI - 0.25);
        pen.stroke();
      },
      -0.35,
    );
    if (thanks) write(thanks, x, y - size - 14, 30, '#ffd95e');
  }
  for (const { x, y, turn } of game.parcels) at(x, y, box, Math.sin(turn) * 0.4);
  for (const { x, y, size, vx, speed } of game.comets) {
    at(
      x,
      y,
      () => {
        // The tail is drawn straight up; the angle at the end turns it against the flight, so a
        // comet drifting right trails to the upper left.
        const tail = pen.createLinearGradient(0, 0, 0, -size * 5);
        tail.addColorStop(0, 'rgba(140,220,255,.75)');
        tail.addColorStop(1, 'rgba(140,220,255,0)');
        shape(tail, `M${-size} 0Q0 ${-size * 3} 0 ${-size * 5}Q0 ${-size * 3} ${size} 0Z`);
        disc(0, 0, size, '#8fa6c8');
        disc(-size * 0.3, -size * 0.2, size * 0.28, '#6d83a8');
        disc(size * 0.35, size * 0.25, size * 0.2, '#6d83a8');
      },
      Math.atan2(-vx, speed),
    );
  }
  for (const { x, y, life, color } of game.sparks) disc(x, y, life * 6, color);
  if (mode === 'playing' || mode === 'paused') {
    drawShip(game.ship);
    write(String(game.score), 24, 46, 34, '#fff6dc', 'left');
    write('♥'.repeat(game.shields), width - 24, 46, 30, '#ff6b5e', 'right');
  }
  if (mode === 'paused') write(TEXTS.paused, width / 2, height / 2, 56);
  if (mode === 'title' || mode === 'over') {
    const middle = height / 2;
    write(mode === 'over' ? TEXTS.over : 'Comet Courier', width / 2, middle - 60, 68, '#ffd95e');
    if (mode === 'over') write(String(game.score), width / 2, middle + 10, 54);
    else {
      write(TEXTS.how, width / 2, middle - 8, 23);
      write(TEXTS.more, width / 2, middle + 26, 19, '#c9d4ff');
    }
    write(`${TEXTS.best} ${best}`, width / 2, middle + 72, 24, '#ffb36b');
    // Shows the prompt for 850 of every 1200 ms.
    if (performance.now() % 1200 < 850) write(TEXTS.start, width / 2, middle + 126, 26);
  }
}

let before = performance.now();
function frame(now) {
  // After a pause of the browser the world goes on where it was.
  const seconds = Math.min((now - before) / 1000, 0.05);
  before = now;
  // On the title and at the end the clock still runs, which keeps the stars drifting; a pause
  // stops it.
  if (mode === 'playing') update(seconds);
  else if (mode !== 'paused') game.time += seconds;
  draw();
  requestAnimationFrame(frame);
}
requestAnimationFrame(frame);
