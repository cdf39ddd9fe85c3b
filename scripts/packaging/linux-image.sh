#!/bin/sh
# Quorvel Games @VERSION@. Unpacks itself at the first start of this version, then only starts.
set -e
QUORVEL_IMAGE=$(readlink -f "$0")
export QUORVEL_IMAGE
versions="${XDG_CACHE_HOME:-$HOME/.cache}/quorvel-games"
folder="$versions/@VERSION@-$(stat -c %Y-%s "$QUORVEL_IMAGE")"
if [ ! -d "$folder" ]; then
  mkdir -p "$versions"
  new=$(mktemp -d "$versions/new.XXXXXX")
  start=$(awk '/^__ARCHIVE__$/ { print NR + 1; exit }' "$QUORVEL_IMAGE")
  tail -n "+$start" "$QUORVEL_IMAGE" | tar -xz -C "$new"
  chmod 755 "$new"
  # Another start may have been faster.
  mv -T "$new" "$folder" 2>/dev/null || rm -rf "$new"
  # Earlier versions are not needed any more, unless one is still running.
  for other in "$versions"/*; do
    case "$other" in "$folder" | "$versions"/new.*) continue ;; esac
    ls -l /proc/[0-9]*/exe 2>/dev/null | grep -qF "$other/node" || rm -rf "$other"
  done
fi
exec "$folder/node" "$folder/main.mjs" "$@"
__ARCHIVE__
