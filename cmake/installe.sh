#!/bin/sh
# Installs those of the named Debian packages that are missing.
set -e
manquants=""
for paquet in "$@"; do
    dpkg-query -W -f='${Status}' "$paquet" 2>/dev/null | grep -q '^install ok installed' || manquants="$manquants $paquet"
done
[ -z "$manquants" ] && exit 0
echo "Installing:$manquants"
[ "$(id -u)" = 0 ] || sudo=sudo
$sudo apt-get update -qq
DEBIAN_FRONTEND=noninteractive $sudo apt-get install -y -qq --no-install-recommends $manquants > /dev/null
