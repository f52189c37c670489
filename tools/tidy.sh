#!/usr/bin/env bash
# Runs clang-tidy over the game, or over the files whose names match the arguments.
set -u
cd "$(dirname "$0")/.." && . tools/setup.sh || exit 1
install_packages clang-tidy-19
[ -f build/development/compile_commands.json ] || cmake --preset development >/dev/null
files=$(git ls-files 'engine/*.cpp' 'game/*.cpp' 'services/*.cpp' 'tools/*.cpp')
[ $# = 0 ] || files=$(grep -E -- "$(IFS='|'; echo "$*")" <<<"$files")
[ -n "$files" ] || fail "no file's name has \"$*\" in it."
# shellcheck disable=SC2086
printf '%s\n' $files | xargs -P "$(nproc)" -n 4 clang-tidy-19 -p build/development --quiet 2>/dev/null
