#!/usr/bin/env bash
# Builds the game and runs all its tests. Words after it go to ctest: `./test.sh -R '^Play'` only plays the game.
cd "$(dirname "$0")" && ./setup.sh || exit 1
exec ctest --test-dir build --output-on-failure -j "$(nproc)" "$@"
