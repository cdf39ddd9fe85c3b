#!/bin/sh
# Quorvel Games @VERSION@. Unpacks itself at the first start of this version, then only starts.
set -e
QUORVEL_IMAGE=$(readlink -f "$0")
export QUORVEL_IMAGE
versions="${XDG_CACHE_HOME:-$HOME/.cache}/quorvel-games"
folder="$versions/@VERSION@-$(stat -c %Y-%s "$QUORVEL_IMAGE")"

# Leaves nothing half unpacked, and says so: whoever starts it from a menu sees no console.
give_up() {
  rm -rf "$new"
  case "${LC_ALL:-${LC_MESSAGES:-$LANG}}" in
    es*) text="El launcher no se puede desempaquetar en $versions. Libera espacio en el disco." ;;
    *) text="The launcher can't be unpacked in $versions. Make some room on the disk." ;;
  esac
  notify-send 'Quorvel Games' "$text" 2>/dev/null || true
}

if [ ! -d "$folder" ]; then
  new=
  trap give_up EXIT
  mkdir -p "$versions"
  new=$(mktemp -d "$versions/new.XXXXXX")
  start=$(awk '/^__ARCHIVE__$/ { print NR + 1; exit }' "$QUORVEL_IMAGE")
  tail -n "+$start" "$QUORVEL_IMAGE" | tar -xz -C "$new"
  chmod 755 "$new"
  # Another start may have been faster.
  mv -T "$new" "$folder" 2>/dev/null || rm -rf "$new"
  trap - EXIT
  # Earlier versions are not needed any more, unless one is still running.
  for other in "$versions"/*; do
    case "$other" in "$folder" | "$versions"/new.*) continue ;; esac
    ls -l /proc/[0-9]*/exe 2>/dev/null | grep -qF "$other/node" || rm -rf "$other" || true
  done
fi
exec "$folder/node" "$folder/main.mjs" "$@"
__ARCHIVE__
