#!/bin/sh
# Deep Signal: find three wrecks by sonar before the air runs out. Any Unix terminal will do.

here=$(cd "$(dirname "$0")" && pwd)
. "$here/terminal.sh"
if ! find_terminal "$here/$(basename "$0")"; then
  # Nothing to draw on: drift along and listen until someone closes the game.
  while :; do sleep 1; done
fi

columns=31
rows=13
start_drawing min 1 time 0

seed=$(($(date +%s) % 32749 + 1))
random() { # from 1 to $1
  seed=$((seed * 219 % 32749))
  result=$((seed % $1 + 1))
}
distance() { # diving straight up or down counts double, as the sea does not like it
  across=$(($1 - $3))
  down=$((($2 - $4) * 2))
  result=$((across * across + down * down))
}

read_key() { # arrows arrive as an escape and two more letters
  key=$(dd bs=1 count=1 2>/dev/null)
  [ "$key" = "$escape" ] && key=$(dd bs=2 count=1 2>/dev/null)
}

new_dive() {
  x=16 y=1 air=90 found=0 echoes='' wrecks='' ping=0
  message='Arrows or WASD steer, space sends a ping, Q surfaces.'
  while [ "$found" -lt 3 ]; do
    random "$columns"; wreck_x=$result
    random $((rows - 3)); wreck_y=$((result + 3))
    case $wrecks in *" $wreck_x,$wreck_y "*) ;; *) wrecks="$wrecks $wreck_x,$wreck_y " found=$((found + 1)) ;; esac
  done
  found=0
}

draw() {
  frame="$escape[H$escape[0;1;36m  DEEP SIGNAL$escape[0;36m      air $air   wrecks $found/3   depth $((y * 120)) m     $escape[0m
"
  row=1
  while [ "$row" -le "$rows" ]; do
    case $row in
      [12]) shade=31 ;;
      [345]) shade=25 ;;
      [678]) shade=24 ;;
      9 | 10) shade=18 ;;
      *) shade=17 ;;
    esac
    line="$escape[48;5;${shade}m "
    column=1
    while [ "$column" -le "$columns" ]; do
      cell=' '
      case $echoes in
        *" $column,$row="*)
          cell=${echoes#*" $column,$row="}
          cell="$escape[1;33m${cell%% *}$escape[0;48;5;${shade}m" ;;
      esac
      if [ "$ping" -gt 0 ]; then
        distance "$column" "$row" "$x" "$y"
        [ "$result" -ge $((ping * ping)) ] && [ "$result" -lt $(((ping + 2) * (ping + 2))) ] &&
          cell="$escape[1;32m.$escape[0;48;5;${shade}m"
      fi
      [ "$column" = "$x" ] && [ "$row" = "$y" ] && cell="$escape[1;37m@$escape[0;48;5;${shade}m"
      line="$line$cell "
      column=$((column + 1))
    done
    frame="$frame$line$escape[0m
"
    row=$((row + 1))
  done
  printf '%s\n  %s%s[K\n' "$frame" "$message" "$escape"
}

listen() {
  for ping in 3 8 14; do draw; sleep 0.05; done
  ping=0
  nearest=99999
  remaining=''
  for wreck in $wrecks; do
    distance "$x" "$y" "${wreck%,*}" "${wreck#*,}"
    if [ "$result" -le 5 ]; then
      found=$((found + 1))
      echoes="$echoes $wreck=W "
      message='A hull! You mark the wreck on the chart.'
      nearest=0
    else
      remaining="$remaining $wreck "
      [ "$result" -lt "$nearest" ] && nearest=$result
    fi
  done
  wrecks=$remaining
  [ "$nearest" = 0 ] && return
  mark=1
  while [ $((mark * mark * 9)) -lt "$nearest" ] && [ "$mark" -lt 9 ]; do mark=$((mark + 1)); done
  echoes="$echoes $x,$y=$mark "
  message="The echo says $mark. Small numbers are close."
}

new_dive
while :; do
  draw
  read_key
  case $key in
    q | Q | '') break ;;
    '[A' | w | W) [ "$y" -gt 1 ] && y=$((y - 1)); air=$((air - 1)) ;;
    '[B' | s | S) [ "$y" -lt "$rows" ] && y=$((y + 1)); air=$((air - 1)) ;;
    '[D' | a | A) [ "$x" -gt 1 ] && x=$((x - 1)); air=$((air - 1)) ;;
    '[C' | d | D) [ "$x" -lt "$columns" ] && x=$((x + 1)); air=$((air - 1)) ;;
    ' ') air=$((air - 3)); listen ;;
  esac
  if [ "$found" = 3 ]; then
    message="All three found with $air air left! Press a key for another dive."
  elif [ "$air" -le 0 ]; then
    message='Out of air. They pull you up. Press a key to try again.'
  else
    continue
  fi
  draw
  read_key
  new_dive
done
stop_drawing
