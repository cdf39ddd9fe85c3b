# Read by the games that play in a terminal: when "$1" was started without one, for instance by a
# launcher, this opens a window for it. It returns where the game can draw, and fails elsewhere.

find_terminal() {
  [ -t 0 ] && return 0
  [ -n "$IN_WINDOW" ] && return 1
  export IN_WINDOW=yes
  if [ -n "$DISPLAY$WAYLAND_DISPLAY" ]; then
    for terminal in gnome-terminal konsole xfce4-terminal mate-terminal kitty alacritty foot x-terminal-emulator xterm; do
      command -v "$terminal" >/dev/null 2>&1 || continue
      case $terminal in
        gnome-terminal) exec gnome-terminal --wait -- sh "$1" ;;
        xfce4-terminal | mate-terminal) exec "$terminal" --disable-factory -x sh "$1" ;;
        kitty | foot) exec "$terminal" sh "$1" ;;
        *) exec "$terminal" -e sh "$1" ;;
      esac
    done
  elif [ "$(uname)" = Darwin ]; then
    exec open -W -a Terminal "$1"
  fi
  return 1
}

escape=$(printf '\033')

# Keys arrive one by one from here on; everything is put back at the end.
start_drawing() {
  settings=$(stty -g)
  trap 'stop_drawing; exit 0' INT TERM HUP
  stty -icanon -echo "$@"
  printf '%s[?25l%s[2J' "$escape" "$escape"
}

stop_drawing() {
  stty "$settings"
  printf '%s[?25h%s[0m%s[2J%s[H' "$escape" "$escape" "$escape" "$escape"
}
