// Connects the game to a server: a remote one, or one that runs inside the game.
#pragma once
#include <chrono>
#include <functional>
#include <string>

// `host`: name or address of a remote server, with its web port unless that is 8080, or "https://play.example.org" for
// a server behind a proxy. Empty: starts the built-in server, which only this computer can reach.
void ConnectToServer(const std::string& host);

// The clock of the built-in server's matches. Tests replace it by the game's clock, which runs faster than real time.
inline std::function<std::chrono::steady_clock::time_point()> builtInServerClock = std::chrono::steady_clock::now;

void ShowBuiltInServerError();  // tells the player once why the built-in server can't start or save

// Returns the address of the page where the player can set a new password, because the built-in server sends no mails.
// Returns "" if the server is remote. Throws exceptions whose text can be shown to the player.
std::string BuiltInPasswordResetPage(const std::string& email);

bool BuiltInServerDiskIsFull();  // if true, the built-in server can't save
