// How a server is set up. `vorlank_server` reads it from a file; the game fills it in itself.
#pragma once
#include <string>

struct ServerSettings {
  std::string folder = "server-data";  // accounts, records, configuration, mail; made when missing
  std::string address = "0.0.0.0";     // who may call: "127.0.0.1" is this computer only
  int webPort = 8080;                  // 0: any free one
  int gamePort = 14001;                // 0: any free one
  std::string webAddress;              // how players reach us, for links in mails; none: http://localhost:PORT
  int awaySeconds = 10;                // so long a host may lose its link before its room ends

  static ServerSettings FromFile(const std::string& file);  // names what is wrong in it
};
