#!/usr/bin/env bash
# Builds the server and runs it for others to join, as server/settings.json says. Other words: another settings file.
cd "$(dirname "$0")" || exit 1
./setup.sh build vorlank_server || exit 1
exec build/bin/vorlank_server "${1:-server/settings.json}"
