// The partner platform, where players keep gems: signing in with the browser, the profile, the pools of matches.
// Remote configuration says where it is. Where it says nothing, nobody plays for gems.
#pragma once
#include "engine/core/component.h"
#include "game/network/nf_client_user.h"

enum class ZORPEvents { ON_LOGIN_TOKEN_CHANGED = 0, ON_USER_PROFILE_CHANGED = 1 };

struct ZORPUserProfile {
  int id = 0;
  std::string displayname;
  int gems = 0;
  std::string avatarurl;
  int coins = 0;
  std::string bannerurl, email, status;
  bool activated = false;
  std::string username;
  bool showtutorial = false;
};
SCENE_RECORD(ZORPUserProfile, id, displayname, gems, avatarurl, coins, bannerurl, email, status, activated, username,
             showtutorial)

struct JoinedPoolData : IResponse {
  int pooluserid = 0, poolid = 0, usablegems = 0, userid = 0;
};
SCENE_RECORD(JoinedPoolData, code, message, httpStatusCode, pooluserid, poolid, usablegems, userid)

class ZORPClientUser {
public:
  template <class T> using Done = std::function<void(const T&)>;
  using OnLoginDone = std::function<void(bool success, const std::string& info)>;  // the token, or what went wrong
  using OnProfile = std::function<void(const ZORPUserProfile* profile)>;           // null: there is none

  Event<ZORPEvents> OnEvents;
  JoinedPoolData poolData;  // the last one joined

  static bool Exists();  // there is such a platform
  static std::string SHOP_URL();

  int id() const { return userProfile ? userProfile->id : 0; }
  const std::optional<ZORPUserProfile>& Profile() const { return userProfile; }
  void SetToken(const std::string& aNewToken, const std::string& aNewTokenType);

  void Login(OnLoginDone onLoginDone);  // only the last caller is answered, and only if the player comes back
  void GetUserProfile(OnProfile onGetUserProfileDone = {});
  void JoinPool(int poolId, int initGems, Done<JoinedPoolData> onJoinPoolDone);
  void AddGems(int poolId, int addedGems, Done<JoinedPoolData> onAddGemsDone);

private:
  void OnLoginLink(const std::string& link, const OnLoginDone& onLoginDone);
  void SetProfile(std::optional<ZORPUserProfile> profile);
  void Post(const std::string& addressFormat, int poolId, const std::string& body, Done<JoinedPoolData> done);
  std::string apiAuthToken() const { return tokenType + " " + accessToken; }

  std::string accessToken, tokenType;
  std::optional<ZORPUserProfile> userProfile;
  HttpClient web;
};
class ZORPUser {
public:
  static ZORPClientUser& current();
  static ZORPClientUser& AIUser();  // of the computer account beside the player
  static void Logout();             // both
};

// Waits for the link with which the browser hands a login back. It takes one only while somebody is signing in.
class ZORPLoginListener : public Component {
public:
  using OnLogin = std::function<void(const std::string& link)>;
  static ZORPLoginListener* Instance();
  void Await(OnLogin onLogin) { waiting = std::move(onLogin); }

  void OnCreate() override;

private:
  void OnOpened(std::string link);
  OnLogin waiting;

  SCENE_COMPONENT(ZORPLoginListener, Component)
};
