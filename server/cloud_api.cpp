#include "server/cloud_api.h"

#include "server/accounts.h"

namespace Backend {

WebApi CloudApi(Accounts& accounts, Database& database, Rooms& rooms, RemoteConfig& config, const CloudPlaces& places,
                const ServerLimits& limits) {
  std::vector<Route> all;
  for (auto& part : {AccountRoutes(accounts, places), RecordRoutes(database, limits),
                     PublicRoutes(database, config, rooms, places, limits)})
    all.insert(all.end(), part.begin(), part.end());
  return {std::move(all), [&](const WebRequest& request) { return accounts.SessionAccount(request.Token()); }};
}

}  // namespace Backend
