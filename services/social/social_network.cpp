#include "services/social/social_network.h"

#include <nlohmann/json.hpp>

#include "services/cloud/cloud_database.h"

namespace {

class ServerNetwork : public SocialNetwork {
public:
  void RequestPermission(std::function<void(const std::string& request)> done) override {
    CallCloud("POST", "/follow/request", nlohmann::json::object(),
              [done = std::move(done)](const nlohmann::json& answer, const CloudError& error) {
                done(error.empty() ? answer.value("request", "") : "");
              });
  }
  std::string PageOf(const std::string& request) const override {
    return Cloud().address + "/follow?request=" + request;
  }
  void Follow(const std::string& request, const std::string& pin, std::function<void(bool follows)> done) override {
    CallCloud("POST", "/follow", {{"request", request}, {"pin", pin}},
              [done = std::move(done)](const nlohmann::json&, const CloudError& error) { done(error.empty()); });
  }
};

std::unique_ptr<SocialNetwork> own;

}  // namespace

SocialNetwork& SocialNetwork::Default() {
  static ServerNetwork server;
  return own ? *own : server;
}
void SocialNetwork::Use(std::unique_ptr<SocialNetwork> network) { own = std::move(network); }
