#!/usr/bin/env bash
# Builds the game and starts it. Words after it go to the game: `./play.sh --help` lists them.
cd "$(dirname "$0")" && ./setup.sh build play || exit 1
exec build/bin/vorlank "$@"
