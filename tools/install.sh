#!/bin/sh
# Installs what a fresh Debian 12 lacks to build and run the game. Prints nothing when all is there.
set -eu
packages="
  build-essential ca-certificates ccache clang-19 clang-format-19 clang-tidy-19 cmake git libclang-rt-19-dev lld-19 llvm-19 ninja-build pkg-config python3
  libbenchmark-dev libboost-dev libcurl4-openssl-dev libegl-dev libepoxy-dev libfmt-dev libfreetype-dev libgl1-mesa-dri
  libgles-dev libglm-dev libharfbuzz-dev libicu-dev liblz4-dev libopenal-dev libpng-dev librsvg2-dev libsdl2-dev libsimdjson-dev
  libsndfile1-dev libsqlite3-dev nlohmann-json3-dev libssl-dev libturbojpeg0-dev libxxhash-dev doctest-dev rapidjson-dev zlib1g-dev
  libx11-dev xauth xvfb fonts-cabin fonts-dejavu-core fonts-dosis
"
installed=$(dpkg-query -W -f ' ${Package}=${db:Status-Status} ' $packages 2>/dev/null || true)
missing=
for package in $packages; do
  case $installed in *" $package=installed "*) ;; *) missing="$missing $package" ;; esac
done
[ -n "$missing" ] || exit 0
echo "Installing:$missing"
as_root=; [ "$(id -u)" = 0 ] || as_root=sudo
$as_root apt-get update -q
$as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -q --no-install-recommends $missing
