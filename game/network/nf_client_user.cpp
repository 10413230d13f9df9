#include "game/network/nf_client_user.h"

namespace {

struct LoginDataRequest {
  std::string user, password, earlier;
  bool asks = false;
};
SCENE_RECORD(LoginDataRequest, user, password, earlier, asks)

struct PostPoolUserIdData {
  int pooluserid;
};
SCENE_RECORD(PostPoolUserIdData, pooluserid)

struct NFRequestCreateRoom {
  int security, bet, zorpid;
  std::string extra_data, league_player;
};
SCENE_RECORD(NFRequestCreateRoom, security, bet, zorpid, extra_data, league_player)

struct NFRequestJoinRoom {
  std::string room, key;
  int zorpid;
  std::string league_player;
};
SCENE_RECORD(NFRequestJoinRoom, room, key, zorpid, league_player)

struct NFRequestPostFightData {
  std::string data, room;
};
SCENE_RECORD(NFRequestPostFightData, data, room)

constexpr double DefaultTimeout = 20, ListTimeout = 15;

template <class T> std::function<void(T&)> StoreIn(std::optional<T>& last) {  // stores successful responses only
  return [&last](T& answer) {
    if (answer.success()) last = answer;
  };
}

}  // namespace

bool NFClientUser::isLogin() const { return server && !IsBlank(user) && !IsBlank(jwt); }

void NFClientUser::Send(const ApiCall& call, HttpClient::Done done) {
  LogDebug(std::string(call.method) + " " + call.path + " " + (call.secret ? "" : call.body));
  if (!server || server->IP.empty()) {
    LogError("Cannot send request with empty url");
    return done({-1, "", "Nobody has signed in. Developers start with --player NAME."});
  }
  HttpRequest request{call.method,
                      server->RestUrlWithPort() + "/" + call.path,
                      {{"Content-Type", "application/json"}},
                      call.body,
                      call.timeout,
                      true};
  if (call.access == Access::Signed) request.headers.insert(request.headers.end(), {{"user", user}, {"jwt", jwt}});
  web.Send(std::move(request), std::move(done));
}

template <class T> void NFClientUser::CallApi(const ApiCall& call, std::function<void(T&)> keep, Done<T> done) {
  const std::string title = std::string(call.method) + " /" + call.path.substr(0, call.path.find('?'));
  Send(call, [title, secret = call.secret, keep = std::move(keep), done = std::move(done)](const HttpAnswer& web) {
    if (web.status > 0 && web.status != 200)
      LogWarning(title + " was rejected: " + std::to_string(web.status) + (secret ? "" : " " + web.body));
    T answer = HttpResponseToCustomResponse<T>(web, secret);
    if (keep) keep(answer);
    if (done) done(answer);
  });
}

void NFClientUser::Login(const std::string& username, const std::string& password, Done<LoginDataResponse> done,
                         const std::string& earlier, bool endsMatch) {
  const std::string body = ToJson(LoginDataRequest{username, password, earlier, !endsMatch});
  ApiCall call{"POST", "login", body, Access::Open, DefaultTimeout, true};
  CallApi<LoginDataResponse>(
      call,
      [this, login = ++logins](LoginDataResponse& answer) {
        if (login != logins) return;  // a newer login has started: ignore this reply
        if (answer.success() && (IsBlank(answer.user) || IsBlank(answer.jwt))) {
          answer.code = 1;
          answer.message = "Unknown Error";
        }
        bool in = answer.success();
        user = in ? answer.user : "";
        jwt = in ? answer.jwt : "";
        botPassword = in ? answer.computer_password : "";
      },
      std::move(done));
}

void NFClientUser::CreateAccount(const std::string& name, const std::string& password, Done<IResponse> done) {
  CallApi<IResponse>(
      {"POST", "register", ToJson(LoginDataRequest{name, password, ""}), Access::Open, DefaultTimeout, true}, {},
      std::move(done));
}

void NFClientUser::Logout() {
  user.clear();
  jwt.clear();
  botPassword.clear();
}

void NFClientUser::GetAiToken(Done<ZORPLoginResponseData> done) {
  CallApi<ZORPLoginResponseData>({.method = "GET", .path = "ai", .secret = true}, {}, std::move(done));
}

void NFClientUser::PostPoolUserId(int poolUserId, Done<IResponse> done) {
  if (poolUserId == 0) {
    LogError("Invalid pool user id 0");
    if (done) done(Failure<IResponse>(-1, "Invalid pool user id 0"));
    return;
  }
  CallApi<IResponse>({"POST", "pool", ToJson(PostPoolUserIdData{poolUserId})}, {}, std::move(done));
}

void NFClientUser::CreateRoom(int security, int bet, int partnerId, const std::optional<RoomExtraData>& extraData,
                              Done<NFResponseRoom> done) {
  NFRequestCreateRoom room{security, bet, partnerId, extraData ? ToJson(*extraData) : "", leaguePlayer};
  CallApi<NFResponseRoom>({"PUT", "room", ToJson(room)}, StoreIn(currentRoom), std::move(done));
}

void NFClientUser::DeleteRoom(Done<IResponse> done) {
  CallApi<IResponse>(
      {"DELETE", "room", ""},
      [this, left = currentRoom ? currentRoom->room : ""](IResponse& answer) {
        const bool stays = currentRoom && currentRoom->room != left;  // joined another room before this reply arrived
        if (answer.success() && !stays) currentRoom.reset();
      },
      std::move(done));
}

void NFClientUser::ListRoom(Done<NFResponseRoomList> done, const std::string& privateNumber) {
  returnedRoomList.reset();
  std::string path = privateNumber.empty() ? "rooms" : "rooms?number=" + PercentEncoded(privateNumber);
  if (!privateNumber.empty() && !leaguePlayer.empty()) path += "&league_player=" + PercentEncoded(leaguePlayer);
  CallApi<NFResponseRoomList>({.method = "GET", .path = path, .timeout = ListTimeout}, StoreIn(returnedRoomList),
                              std::move(done));
}

void NFClientUser::GetAdditionalRoomInfo(Done<NFResponseAdditionalRoomInfo> done) {
  CallApi<NFResponseAdditionalRoomInfo>({"GET", "room", ""}, StoreIn(additionalRoomInfo), std::move(done));
}

void NFClientUser::JoinRoom(const std::string& room, bool security, int partnerId, Done<NFResponseRoom> done) {
  CallApi<NFResponseRoom>(
      {"POST", "room", ToJson(NFRequestJoinRoom{room, security ? "1" : "0", partnerId, leaguePlayer})},
      StoreIn(currentRoom), std::move(done));
}

void NFClientUser::PostGameResult(const std::string& data, const std::string& room, Done<IResponse> done) {
  CallApi<IResponse>({"POST", "fighting", ToJson(NFRequestPostFightData{data, room})}, {}, std::move(done));
}

void NFClientUser::GetMatchEnd(const std::string& room, Done<NFResponseMatchEnd> done) {
  Send({.method = "GET", .path = "silence?room=" + PercentEncoded(room), .timeout = 5},
       [done = std::move(done)](const HttpAnswer& web) {
         // The caller asks again after a failure. So it isn't logged as an error.
         const bool answered = web.status == 200;
         done(answered ? HttpResponseToCustomResponse<NFResponseMatchEnd>(web)
                       : Failure<NFResponseMatchEnd>(404, "No Http Response"));
       });
}

void NFClientUser::GetServerTime(std::function<void(const std::string& text)> done) {
  Send({"GET", "time", ""}, [done = std::move(done)](const HttpAnswer& answer) { done(answer.body); });
}
