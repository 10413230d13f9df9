// A social network on which players can follow the game's account. The player allows this on the network's web page,
// which shows a PIN. The game needs this PIN to follow in the player's name. Callbacks run on the main thread.
#pragma once
#include <functional>
#include <memory>
#include <string>

class SocialNetwork {
public:
  virtual ~SocialNetwork() = default;
  // An empty `request` means that the network wasn't reached.
  virtual void RequestPermission(std::function<void(const std::string& request)> done) = 0;
  virtual std::string PageOf(const std::string& request) const = 0;  // the address that shows the PIN
  virtual void Follow(const std::string& request, const std::string& pin, std::function<void(bool follows)> done) = 0;

  static SocialNetwork& Default();  // an imitation of a network, on the game's own server
  static void Use(std::unique_ptr<SocialNetwork> network);
};
