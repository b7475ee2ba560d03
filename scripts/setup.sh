# Sourced by run and test: installs what is missing on Debian and its relatives, elsewhere says what
# is needed. When nothing is missing it only looks, which takes no time.

need() { # need PACKAGE...
    local missing=() package
    if ! command -v dpkg-query >/dev/null; then
        command -v cmake ninja c++ >/dev/null && return 0
        echo "Needed: a C++20 compiler, CMake 3.25, Ninja, Qt 6.4 (Core, Gui, Network, Widgets, PrintSupport, Svg, Test) and the Liberation fonts." >&2
        exit 1
    fi
    for package in "$@"; do
        [ "$(dpkg-query -W -f='${db:Status-Status}' "$package" 2>/dev/null)" = installed ] || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return 0
    echo "Installing: ${missing[*]}"
    local root=()
    [ "$(id -u)" -eq 0 ] || root=(sudo)
    { "${root[@]}" apt-get update -qq &&
      "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}"; } >/tmp/velt-setup.log 2>&1 ||
        { tail -n 20 /tmp/velt-setup.log >&2; echo "Could not install: ${missing[*]}" >&2; exit 1; }
}

build_packages=(g++ cmake ninja-build qt6-base-dev libqt6svg6 qt6-translations-l10n fonts-liberation)

build() { # build PRESET [TARGET...]: quiet unless it fails
    local log="build/$1.log"
    mkdir -p build
    if [ ! -f "build/$1/build.ninja" ]; then
        cmake --preset "$1" >"$log" 2>&1 || { cat "$log" >&2; exit 1; }
    fi
    cmake --build --preset "$1" ${2:+--target "${@:2}"} >"$log" 2>&1 || { grep -vE '^\[[0-9]+/' "$log" | head -n 60 >&2; exit 1; }
}
