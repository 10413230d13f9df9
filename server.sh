#!/usr/bin/env bash
# Builds the server and runs it with server/settings.json, or with the settings file in the first argument.
# `./server.sh --help` lists the operator's commands.
cd "$(dirname "$0")" || exit 1
./setup.sh build vorlank_server || exit 1
[ -f "${1:-}" ] || set -- server/settings.json "$@"
exec -a ./server.sh build/bin/vorlank_server "$@"
