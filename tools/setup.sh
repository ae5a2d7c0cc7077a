# Shared by ./play, ./test and .ci/run: packages and builds. Each failure ends with one sentence that says what to do.
set -o pipefail # else a build that failed passes for a finished one

fail() {
    printf '%s\n' "$*" >&2
    exit 1
}

free_kilobytes() { df --output=avail -k build . 2>/dev/null | sed -n 2p; }

# Names the usual reasons behind a failed log; other failures show their own last lines.
explain() {
    local log=$1 otherwise=$2
    # A full disk has no room for the log either.
    if grep -qE 'No space left on device|enough free space' "$log" || (($(free_kilobytes) < 10000)); then
        fail "The disk is full. Free some space and start this again."
    fi
    if grep -qE 'Temporary failure resolving|Could not resolve|Could not connect|Network is unreachable' "$log"; then
        fail "The packages could not be downloaded: there is no connection to the network."
    fi
    grep -E -A 3 'error|Error|^E:|FAILED' "$log" | head -n 40 >&2 || true
    fail "$otherwise The whole output is in $log."
}

# Installs what is missing of the lists named (tools/packages.NAME).
needs_packages() {
    command -v dpkg-query >/dev/null || fail "This sets itself up on Debian 12 and newer. Elsewhere, install what tools/packages.* list and build with cmake."
    local -x LC_ALL=C # for `explain`
    local list installed need missing=()
    installed=$(dpkg-query -W -f '${db:Status-Abbrev} ${Package}\n' | sed -n 's/^ii *//p')
    for list in "$@"; do
        while read -r need; do # a package, or "one | another"
            grep -qxF -- "${need// | /$'\n'}" <<<"$installed" || missing+=("$need")
        done < <(grep -v '^#' "tools/packages.$list")
    done
    ((${#missing[@]})) || return 0
    local as=()
    if ((EUID != 0)); then
        as=(sudo)
        { command -v sudo && sudo -v; } >/dev/null ||
            fail "You may not install packages here. Ask somebody who may to run: apt-get satisfy ${missing[*]@Q}"
    fi
    echo "Installing ${#missing[@]} packages"
    local log=build/packages.log
    {
        "${as[@]}" apt-get update &&
            "${as[@]}" env DEBIAN_FRONTEND=noninteractive apt-get satisfy -y --no-install-recommends "${missing[@]}"
    } >"$log" 2>&1 || explain "$log" "The packages could not be installed."
}

# Shows how far a build is: on a terminal in one line, elsewhere only that it builds.
show_progress() {
    local line what=$1 is_building=
    while IFS= read -r line; do
        [[ $line =~ ^\[([0-9]+)/([0-9]+)\]\ (Building|Linking) ]] || continue
        if [[ -t 1 ]]; then
            printf '\rBuilding %s: %d of %d ' "$what" "${BASH_REMATCH[1]}" "${BASH_REMATCH[2]}"
        elif [[ -z $is_building ]]; then
            echo "Building $what"
        fi
        is_building=yes
    done
    [[ -z $is_building || ! -t 1 ]] || echo
}

# build PRESET TARGET "what it is": brings the target up to date.
build() {
    local -x LC_ALL=C # for `explain`
    local preset=$1 target=$2 what=$3 log=build/$1.log prepared=build/$1/.prepared free version
    free=$(free_kilobytes)
    [[ -x build/$preset/$target ]] || ((free > 2000000)) || fail "Building needs 2 GB of free disk space; there are $((free / 1024)) MB."
    if [[ ! $prepared -nt CMakePresets.json ]]; then
        version=$(cmake --version | sed -n '1s/[^0-9]*//p')
        printf '%s\n' 3.25 "$version" | sort -VC || fail "$(command -v cmake) is version $version. Building needs 3.25 or newer."
        cmake --preset "$preset" >"$log" 2>&1 || explain "$log" "The build could not be prepared."
        touch "$prepared"
    fi
    cmake --build --preset "$preset" --target "$target" 2>&1 | tee "$log" | show_progress "$what" || explain "$log" "The build failed."
}

mkdir -p build 2>/dev/null || (($(free_kilobytes) >= 10000)) || fail "The disk is full. Free some space and start this again."
[[ -w build ]] || fail "Nothing can be written to $(pwd)/build. Make the folder yours: sudo chown -R $(id -un) '$(pwd)'"
