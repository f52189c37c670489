# Shared by ./play, ./test and ./bench: installs what is missing and builds. Says plainly what is wrong when it can't.

fail() {
    printf 'zuzubell: %s\n' "$*" >&2
    exit 1
}

# install_packages [PACKAGE ...]: those of packages.txt and what else the caller needs.
install_packages() {
    command -v dpkg-query >/dev/null || fail "this needs Debian 12 or a system that uses its packages."
    local wanted missing as_root="" log
    wanted="$(sed 's/#.*//' packages.txt) $*"
    # shellcheck disable=SC2086
    missing=$(comm -23 <(printf '%s\n' $wanted | sort -u) \
        <(dpkg-query -W -f '${db:Status-Abbrev}${Package}\n' $wanted 2>/dev/null | sed -n 's/^ii *//p' | sort -u))
    [ -z "$missing" ] && return
    missing=$(echo $missing)
    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null ||
            fail "packages are missing, and only root can install them: apt-get install $missing"
        as_root="sudo"
    fi
    printf 'Installing missing packages%s: %s\n' "${as_root:+ with sudo}" "$missing" >&2
    log=$(mktemp)
    export DEBIAN_FRONTEND=noninteractive
    # shellcheck disable=SC2086
    { $as_root apt-get update && $as_root apt-get install -y --no-install-recommends $missing; } >"$log" 2>&1 || {
        tail -n 15 "$log" >&2
        fail "the packages could not be installed (see above)."
    }
    rm -f "$log"
}

# build PRESET [target ...]: quiet unless it fails.
build() {
    trap 'printf "\nzuzubell: stopped; the next build goes on from here.\n" >&2; exit 130' INT
    local preset=$1 out=build/$1
    shift
    { mkdir -p "$out" && [ -w "$out" ]; } 2>/dev/null || fail "no right to write to $PWD/$out."
    if [ ! -f "$out/build.ninja" ]; then
        [ "$(df -Pk "$out" | awk 'NR == 2 { print $4 }')" -gt 3000000 ] ||
            fail "the disk is nearly full: building needs 3 GB below $PWD/build."
        printf 'Building for the first time; this takes some minutes.\n' >&2
        cmake --preset "$preset" >"$out/configure.log" 2>&1 || {
            tail -n 30 "$out/configure.log" >&2
            rm -f "$out/build.ninja"
            fail "the build could not be set up (see above)."
        }
    fi
    cmake --build "$out" ${1:+--target "$@"} >"$out/build.log" 2>&1 || {
        grep -v '^\[' "$out/build.log" | tail -n 60 >&2
        fail "the build failed (see above; all of it is in $out/build.log)."
    }
    trap - INT
}
