// Matches of two players before one screen. They count for who is signed in, also while the record can't be read: then
// their number waits on the device.
#pragma once

void CountLocalMatch();
void CountWaitingLocalMatches();  // the record has been read
