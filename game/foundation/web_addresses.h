// Places outside the game that it opens or calls, as this build is set: content/settings/addresses.json.
#pragma once
#include <string>

struct WebAddresses {
  std::string site;         // as players read it
  std::string support;      // whom they write to for help, unless the server names somebody
  std::string social;       // the game's page on a social network
  std::string socialApp;    // how that network's own app is told to show a page: its id follows; empty: there is none
  std::string followed;     // where players follow the game: the name of its account is added
  std::string followedApp;  // the same, in that network's own app; empty: there is none
  std::string store;        // where players get a newer version; "/..." is a page of our own server
  std::string rate;         // where they say how they like it
  std::string league;       // who keeps the scores of league matches; empty: our own server

  static const WebAddresses& Get();
  static void Open(const std::string& page);  // in the browser
};
