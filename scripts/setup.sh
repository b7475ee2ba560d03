# Sourced by run and test: installs what is missing on Debian and its relatives, elsewhere says what
# is needed. When nothing is missing it only looks, which takes no time.

need() { # need PACKAGE...
    local missing=() package
    if ! command -v dpkg-query >/dev/null; then
        if command -v cmake && command -v ninja && command -v c++; then return 0; fi >/dev/null
        echo "Needed: a C++20 compiler, CMake 3.25, Ninja, Qt 6.4 (Core, Gui, Network, Widgets, PrintSupport, Svg, Test), SQLite and the Liberation fonts." >&2
        exit 1
    fi
    for package in "$@"; do
        [ "$(dpkg-query -W -f='${db:Status-Status}' "$package" 2>/dev/null)" = installed ] || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return 0
    echo "Installing: ${missing[*]}"
    local root=() log=build/setup.log
    [ "$(id -u)" -eq 0 ] || root=(sudo)
    mkdir -p build
    # A package source that doesn't answer need not be the one that has them; and a machine that has
    # just been set up may still be busy with its own updates.
    "${root[@]}" sh -c 'apt-get update -qq
        DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends -o DPkg::Lock::Timeout=300 "$@"' \
        sh "${missing[@]}" >$log 2>&1 || {
        tail -n 20 $log >&2
        echo "Could not install them. Let an administrator do it, then start this again: apt-get install ${missing[*]}" >&2
        exit 1
    }
}

build_packages=(g++ cmake ninja-build qt6-base-dev libqt6svg6 qt6-translations-l10n libcurl4-openssl-dev libssl-dev libsqlite3-dev fonts-liberation)

count() { # on a terminal, shows on one line how far the build is whose output it reads
    local line
    while IFS= read -r line; do
        if [[ -t 1 && $line =~ ^\[[0-9]+/[0-9]+\] ]]; then printf '\r%s ' "${BASH_REMATCH[0]}"; fi
    done
    if [ -t 1 ]; then printf '\r\033[K'; fi
}

build() { # build PRESET [TARGET...]: quiet unless it fails
    local log="build/$1.log"
    mkdir -p build
    if [ ! -f "build/$1/build.ninja" ]; then
        echo "The first build takes some minutes."
        cmake --preset "$1" >"$log" 2>&1 || { cat "$log" >&2; exit 1; }
    fi
    cmake --build --preset "$1" ${2:+--target "${@:2}"} 2>&1 | tee "$log" | count || { grep -vE '^\[[0-9]+/' "$log" | head -n 60 >&2; exit 1; }
}
