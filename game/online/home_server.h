// Which server this game belongs to: the one it is told of, or one of its own that runs inside it.
#pragma once
#include <string>

// `host`: another computer's name or address, with its web port if that isn't 8080. Empty: a server of our own, on this
// computer only. After this the cloud can be called.
void ConnectHome(const std::string& host);

// Why a server of our own doesn't start, in words for the player; told once, then it is "".
std::string TakeHomeTrouble();
bool HomeLacksSpace();  // that server can't save: the disk is full
