# Shared by ./play and ./test: packages and builds.

fail() {
    printf '%s\n' "$*" >&2
    exit 1
}

# Installs what is missing of the lists named (tools/packages.NAME).
needs_packages() {
    command -v dpkg-query >/dev/null || fail "This script sets up Debian 12; on other systems install what tools/packages.* list and build with cmake."
    local wanted missing=()
    wanted=$(for list in "$@"; do grep -v '^#' "tools/packages.$list"; done)
    local installed
    installed=$(dpkg-query -W -f '${db:Status-Abbrev} ${Package}\n' 2>/dev/null | sed -n 's/^ii *//p')
    local package
    for package in $wanted; do
        grep -qx -- "$package" <<<"$installed" || missing+=("$package")
    done
    ((${#missing[@]})) || return 0
    echo "Installing ${#missing[@]} packages: ${missing[*]}"
    local as=()
    if ((EUID != 0)); then
        command -v sudo >/dev/null || fail "Packages are missing and this user may not install them. As root: apt-get install ${missing[*]}"
        as=(sudo)
    fi
    local log
    log=$(mktemp)
    if ! { "${as[@]}" apt-get update && "${as[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends "${missing[@]}"; } >"$log" 2>&1; then
        tail -n 5 "$log" >&2
        rm -f "$log"
        fail "The packages could not be installed; the lines above say why."
    fi
    rm -f "$log"
}

# build PRESET TARGET: configures once, then builds what changed.
build() {
    local preset=$1 target=$2 free log=build/$1.log
    mkdir -p build 2>/dev/null || fail "Nothing can be written to $(pwd)."
    free=$(df --output=avail -k build | tail -n 1)
    ((free > 1500000)) || [[ -x build/$preset/$target ]] || fail "Building needs 1.5 GB of free disk space; there are $((free / 1024)) MB."
    if [[ ! -f build/$preset/build.ninja ]]; then
        echo "Preparing the $preset build"
        cmake --preset "$preset" >"$log" 2>&1 || { tail -n 20 "$log" >&2; fail "The build could not be prepared; see $log."; }
    fi
    if cmake --build --preset "$preset" --target "$target" -- -n 2>/dev/null | grep -q 'no work to do'; then return 0; fi
    echo "Building ($preset)"
    cmake --build --preset "$preset" --target "$target" >"$log" 2>&1 || { grep -E 'error|Error' -A 3 "$log" | head -n 40 >&2; fail "The build failed; see $log."; }
}
