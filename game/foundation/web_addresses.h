// Places outside the game that it opens or calls, as this build is set: content/settings/addresses.json.
#pragma once
#include <string>

struct WebAddresses {
  std::string site;    // as players read it
  std::string store;   // where players get a newer version; "/..." is a page of our own server
  std::string rate;    // where they say how they like it
  std::string league;  // who keeps the scores of league matches; empty: our own server

  static const WebAddresses& Get();
  static void Open(const std::string& page);  // in the browser
};
