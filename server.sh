#!/usr/bin/env bash
# Builds the server and runs it for others to join, as server/settings.json says, or another file that you name.
# "./server.sh --help" lists the commands for the operator.
cd "$(dirname "$0")" || exit 1
./setup.sh build vorlank_server || exit 1
[ -f "${1:-}" ] || set -- server/settings.json "$@"
exec -a ./server.sh build/bin/vorlank_server "$@"
