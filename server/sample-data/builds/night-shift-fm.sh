#!/bin/sh
# Night Shift FM: the arctic's last radio station. Callers ask for a mood, you find the record.

here=$(cd "$(dirname "$0")" && pwd)
. "$here/terminal.sh"

for player in pw-play paplay aplay afplay 'ffplay -nodisp -loglevel quiet -autoexit' 'mpv --no-video' ''; do
  command -v "${player%% *}" >/dev/null 2>&1 && break
done

song=
stop_song() { [ -n "$song" ] && kill "$song" 2>/dev/null; }
play_song() { # one of the records, again and again
  stop_song
  (
    trap 'kill "$needle" 2>/dev/null; exit 0' TERM
    while :; do
      if [ -n "$player" ]; then $player "$here/records/$1.wav" >/dev/null 2>&1 & else sleep 60 & fi
      needle=$!
      wait "$needle" || sleep 1
    done
  ) &
  song=$!
}

if ! find_terminal "$here/$(basename "$0")"; then
  # No window, no callers: the station simply stays on the air until it is closed.
  trap 'stop_song; exit 0' INT TERM HUP
  play_song embers
  while :; do sleep 1; done
fi

seed=$(($(date +%s) % 32749 + 1))
random() { # from 1 to $1
  seed=$((seed * 219 % 32749))
  result=$((seed % $1 + 1))
}

next_call() {
  random 9
  case $result in
    1) wanted=1 call='A trucker on the ice road: "Something slow. The lights are far apart."' ;;
    2) wanted=1 call='The night nurse: "They have all fallen asleep. Keep it that way."' ;;
    3) wanted=1 call='A lighthouse keeper: "Play me the sound of a stove."' ;;
    4) wanted=2 call='Two kids under a blanket: "Can you play the green sky?"' ;;
    5) wanted=2 call='A pilot, late: "I can see the aurora. Give me music for it!"' ;;
    6) wanted=2 call='The baker: "Dough is rising, and so should the song."' ;;
    7) wanted=3 call='Nobody. Only breathing, and then: "...closer to the static..."' ;;
    8) wanted=3 call='The weather station: "Our instruments hum. Can you hum back?"' ;;
    *) wanted=3 call='A voice you know from yesterday: "I am calling from tomorrow."' ;;
  esac
  patience=60
}

draw() {
  bars=''
  height=5
  while [ "$height" -gt 0 ]; do
    line='   '
    bar=0
    while [ "$bar" -lt 30 ]; do
      random 6
      if [ "$result" -gt "$height" ]; then line="$line# "; else line="$line  "; fi
      bar=$((bar + 1))
    done
    bars="$bars$escape[3$((height % 3 + 4))m$line$escape[0m$escape[K
"
    height=$((height - 1))
  done
  printf '%s' "$escape[H$escape[1;33m   NIGHT SHIFT FM   $escape[0;33m$listeners listeners   on air: $record$escape[0m$escape[K

$bars
   $escape[1m$call$escape[0m$escape[K
   $message$escape[K

   1 Embers (slow)   2 Aurora (bright)   3 Static (strange)   Q goes home$escape[K
"
}

start_drawing min 0 time 2
trap 'stop_song; stop_drawing; exit 0' INT TERM HUP
listeners=12 record=embers message='The phone is ringing.'
play_song "$record"
next_call
while :; do
  draw
  key=$(dd bs=1 count=1 2>/dev/null)
  patience=$((patience - 1))
  case $key in
    1) record=embers ;;
    2) record=aurora ;;
    3) record=static ;;
    q | Q) break ;;
    *) [ "$patience" -gt 0 ] && continue ;;
  esac
  if [ "$key" = "$wanted" ]; then
    listeners=$((listeners + patience / 6 + 3)) message='"That is the one. Thank you."'
  else
    listeners=$((listeners * 4 / 5)) message='Click. They hung up.'
  fi
  case $key in [123]) play_song "$record" ;; esac
  next_call
done
stop_song
stop_drawing
