# Sourced by ./play and ./test: installs what is missing on Debian and its relatives, and says so.

packages="g++ cmake ninja-build pkg-config
  libsdl2-dev libsdl2-mixer-dev libgles-dev libegl1 libgl1-mesa-dri libdecor-0-plugin-1-cairo ca-certificates
  libpugixml-dev nlohmann-json3-dev libsimdjson-dev libcurl4-openssl-dev libzstd-dev libstb-dev
  libgtest-dev libbenchmark-dev librsvg2-dev libcairo2-dev libfreetype-dev libharfbuzz-dev"

is_installed() {
  [ "$(dpkg-query -W -f '${db:Status-Status}' "$1" 2>/dev/null)" = installed ]
}

setup() {
  local missing=() sudo=()
  if ! command -v dpkg-query >/dev/null; then
    echo "This isn't a Debian system: if the build fails, install what these packages hold:" $packages
    return 0
  fi
  for package in $packages; do
    is_installed "$package" || missing+=("$package")
  done
  [ ${#missing[@]} -gt 0 ] || { setup_ccache; return 0; }
  echo "Installing: ${missing[*]}"
  [ "$(id -u)" = 0 ] || sudo=(sudo env DEBIAN_FRONTEND=noninteractive)
  export DEBIAN_FRONTEND=noninteractive
  local install=("${sudo[@]}" apt-get -o DPkg::Lock::Timeout=300 install -y -q --no-install-recommends "${missing[@]}")
  mkdir -p build
  { "${sudo[@]}" apt-get -o DPkg::Lock::Timeout=300 update -q && "${install[@]}"; } >build/packages.log 2>&1 || {
    tail -n 20 build/packages.log
    echo "These packages could not be installed: ${missing[*]}"
    return 1
  }
  setup_ccache
}

# It only saves time: tried once, without asking for a password, and the build does without.
setup_ccache() {
  local sudo=()
  if is_installed ccache || [ -e build/ccache.log ]; then return 0; fi
  [ "$(id -u)" = 0 ] || sudo=(sudo -n)
  mkdir -p build
  "${sudo[@]}" apt-get install -y -q --no-install-recommends ccache >build/ccache.log 2>&1 ||
    echo "Building goes on without ccache."
}

# build PRESET TARGET...: into build/PRESET
build() {
  local preset=$1
  shift
  mkdir -p build
  cmake --preset "$preset" >"build/$preset.log" 2>&1 || { cat "build/$preset.log"; return 1; }
  cmake --build --preset "$preset" --target "$@"
}
