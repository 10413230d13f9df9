#include "server/web_server.h"

#include <linux/sockios.h>
#include <sys/ioctl.h>

#include <limits>
#include <utility>

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/read.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>

#include "server/accounts.h"
#include "server/held.h"
#include "server/listen.h"
#include "server/refusal.h"
#include "server/repeats.h"
#include "server/settings.h"
#include "server/turns.h"
#include "server/waiters.h"
#include "server/web_page.h"
#include "server/workers.h"

namespace Backend {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::ip::tcp;

namespace {

constexpr size_t LongestHead = 16 << 10, LongestAddress = 3000;
constexpr int64_t MostLines = 60;
constexpr size_t SmallBody = 16 << 10;  // a longer one is taken only from who has signed in
constexpr size_t ReadAtOnce = 4 << 10;
constexpr size_t OutAtOnce = 16 << 10;  // bytes of an answer that the system takes whole when all others are read
constexpr size_t Steady = 1 << 10;      // bytes that make a connection one that hasn't waited
constexpr size_t Bare = 8 << 10;        // bytes that a connection takes by itself
constexpr auto Patience = std::chrono::seconds(60);      // for a whole request, and between two of them
constexpr auto ForPasswords = std::chrono::seconds(10);  // so long one may wait to be checked

// To set a text to nothing keeps its memory.
template <class What>
void Free(What& what) {
  const What gone = std::exchange(what, {});
}

bool IsUtf8(const std::string& text) {
  try {
    return !Json(text).dump().empty();
  } catch (const Json::exception&) {
    return false;
  }
}

std::string LowerCase(std::string_view text) {
  std::string small(text);
  for (char& c : small) c = char(std::tolower(static_cast<unsigned char>(c)));
  return small;
}

void Translate(const http::request<http::empty_body>& from, WebRequest& request) {
  request.method = std::string(from.method_string());
  std::string_view target(from.target().data(), from.target().size());
  size_t question = std::min(target.find('?'), target.size());
  if (question > LongestAddress) throw Refusal(414, "This address is too long.");
  request.path = DecodeUrl(target.substr(0, question), false);
  request.query = target.substr(std::min(question + 1, target.size()));
  for (auto& field : from) {
    request.headers[LowerCase(std::string(field.name_string()))] = std::string(field.value());
  }
}

// The last address in the last list is the one that our proxy itself has seen.
std::string ForwardedFor(const http::fields& head, const std::string& proxy) {
  const auto [from, to] = head.equal_range("x-forwarded-for");
  const std::string list = from == to ? "" : std::string(std::prev(to)->value());
  std::string last = list.substr(list.rfind(',') + 1);
  std::erase(last, ' ');
  const auto address = ReadAddress(last);
  return address ? CallerOf(*address) : proxy;
}

}  // namespace

struct WebListener {
  WebListener(asio::io_context& network, Workers& workers, Held& held, const ServerSettings& settings)
      : network(network),
        workers(workers),
        held(held),
        proxy(ReadAddress(settings.proxy)),
        longestBody(size_t(settings.limits.callKilobytes) << 10),
        silent(size_t(settings.limits.connections)),
        slow(size_t(settings.limits.connections)),
        asking(size_t(settings.limits.connections) * 5) {}

  struct Place {
    const WebApi* api;
    const Route* route;
  };
  std::optional<Place> Find(const WebRequest& request) const {
    for (const WebApi& api : apis) {
      for (const Route& route : api.routes) {
        bool below = route.path.ends_with('/') && request.path.starts_with(route.path);
        if (route.method == request.method && (below || request.path == route.path)) return Place{&api, &route};
      }
    }
    return {};
  }

  asio::io_context& network;
  Workers& workers;
  Held& held;
  const std::optional<asio::ip::address> proxy;
  const size_t longestBody;
  std::shared_ptr<Shares> calls;
  const std::shared_ptr<Repeats> repeats = std::make_shared<Repeats>();
  Waiters silent, slow;  // who asks nothing, and who is still sending his question or reading his answer
  Waiters asking;        // whose question waits for its turn, or is being answered: a school may ask all at once
  Shares owners;         // each connection holds its owner's, whose `use_count` says how many he has
  Turns atDoor{4}, ofAccount{2, 50}, intoAccount{1};         // into one, neighbours of its owner may try to get, too
  std::array<Turns, 5> ofCaller{{{8}, {2}, {1}, {1}, {1}}};  // by cost; a school is one caller
  std::vector<WebApi> apis;
};

namespace {

// One caller, who may ask several times over the same connection. A call takes this way:
// - `ReadHead`, `OnHead`, `ReadBody`, `OnBody`: it comes in. Who sends a long body has to say first who he is.
// - `Enter`: at his address's turn a thread of the door goes on. `Answer` finds out who asks, and for what.
// - `Work`, at his account's turn, finds out what it costs.
// - `Hand`, at his address's turn for calls of that cost, gives it to the threads for them, which do it: `WorkNow`.
// - `Write`, `WriteOn`: the answer, which came at once or later, goes out. Then the next call is read.
// It comes in and goes out on the network's thread. For who is sent away meanwhile nothing more is done.
class WebConnection : public std::enable_shared_from_this<WebConnection> {
public:
  WebConnection(std::shared_ptr<WebListener> from, tcp::socket socket)
      : listener(std::move(from)), caller(CallerOf(socket)), isProxy(IsProxy(socket)), stream(std::move(socket)) {}

  void Start() {
    if (!isProxy) owner = listener->owners.Of(caller);
    holding = listener->held.Add(caller, [self = shared_from_this()] {
      self->StopWaiting();
      self->Drop();
    });
    Read();
  }

private:
  bool IsProxy(const tcp::socket& socket) const { return listener->proxy && AddressOf(socket) == *listener->proxy; }

  std::function<void()> SendAway() {
    return [weak = weak_from_this()] {
      const auto self = weak.lock();
      if (!self) return;
      if (self->HasJustCome() || self->ReadsOn()) self->Wait(self->listener->slow);
      else self->HangUp();
    };
  }

  bool HasJustCome() {  // when all others read on, the newest isn't the one who goes
    constexpr auto justNow = std::chrono::milliseconds(100);
    return std::chrono::steady_clock::now() - std::exchange(came, {}) < justNow;
  }
  int Unread() {  // of the last answers, in the system's hands
    int left = 0;
    ioctl(stream.socket().native_handle(), SIOCOUTQ, &left);
    return left;
  }
  bool ReadsOn() {  // there is less of it than at the last look
    const int left = Unread();
    return left > 0 && left + int(Steady) <= std::exchange(unread, left);
  }
  void Drop() {
    KeepNothing();
    stream.close();
  }
  void KeepNothing() {  // of what he hasn't read when it is closed: else the system would, for minutes
    beast::error_code ignored;
    stream.socket().set_option(asio::socket_base::linger(true, 0), ignored);
  }

  void Read() {
    Free(request);
    request.caller = caller;
    parser.reset();
    headLength = 0;
    unseen.shrink_to_fit();
    Count(0);
    if (!isProxy) {
      if (!player.id.empty()) owner = listener->owners.Of(player.id), isPlayers = true;
      Wait(listener->silent);
    }
    stream.expires_after(Patience);
    ReadHead(0);
  }

  Waiters::Takes OwnersConnections() const {  // those who have shown no account are many people
    return [all = std::weak_ptr(owner), people = isPlayers ? 1 : SchoolSize] { return int(all.use_count()) / people; };
  }

  void Wait(Waiters& where) { Wait(where, OwnersConnections()); }
  void Wait(Waiters& where, Waiters::Takes takes) {  // from now on
    StopWaiting();
    line = &where;
    waiting = line->Add(request.caller, SendAway(), std::move(takes));
    movedMeanwhile = 0;
    where.MakeRoom(request.caller);
  }
  void StopWaiting() {
    if (line) line->Remove(request.caller, waiting);
    line = nullptr;
  }
  void WaitWhileItMoves(size_t count) {  // who sends or reads steadily isn't the one who has waited longest
    movedMeanwhile += count;
    if (movedMeanwhile >= Steady) Wait(listener->slow);
  }

  size_t Size() const {  // the parser and the request have the head, too, with more around it
    return Bare + 3 * headLength + unseen.capacity() + request.body.capacity() + response.body().capacity();
  }
  void Count(size_t moved) { listener->held.Count(holding, Size(), moved); }

  template <class Next> void ReadMore(Next next) {
    const size_t before = unseen.size();
    unseen.resize(before + ReadAtOnce);
    stream.async_read_some(asio::buffer(unseen.data() + before, ReadAtOnce),
                           [self = shared_from_this(), before, next](beast::error_code error, size_t count) {
                             self->unseen.resize(before + count);
                             self->Count(count);
                             if (error) self->Close();
                             else next(before);
                           });
  }

  void ReadHead(size_t seen) {
    constexpr std::string_view blankLine = "\r\n\r\n";
    const size_t end = unseen.find(blankLine, seen - std::min(seen, blankLine.size() - 1));
    if (end != unseen.npos) return OnHead(end + blankLine.size());
    if (unseen.size() > LongestHead) return HangUp();  // no game does this
    ReadMore([this](size_t before) { ReadHead(before); });
  }

  // On the network's thread a call is only read and written: whatever is done with it takes its caller's time.
  void OnHead(size_t length) {
    beast::error_code error;
    parser.emplace();
    parser->header_limit(LongestHead);
    parser->body_limit(std::numeric_limits<uint64_t>::max());  // it reads none
    keepOpen = false;
    const std::string head = unseen.substr(0, length);
    if (head.size() > LongestHead || std::ranges::count(head, '\n') > MostLines)
      return Write(Refused(431, "This is too much before the request."));
    parser->put(asio::buffer(head), error);
    if (error) return Write(Refused(400, "This is no HTTP request."));
    unseen.erase(0, length);
    headLength = length;
    came = std::chrono::steady_clock::now();
    const auto& asked = parser->get();
    request.caller = isProxy ? ForwardedFor(asked, caller) : caller;
    Wait(listener->slow);
    if (isProxy) taken = std::make_shared<Share>();  // by many callers
    client = {listener->workers.callers.Of(request.caller), nullptr, taken};
    player = {};
    place = {};
    listener->held.Begin(holding, request.caller);
    if (parser->chunked()) return Write(Refused(411, "Say first how long this is."));
    bodyLength = parser->content_length().value_or(0);
    if (bodyLength > (asked.method() == http::verb::get ? 0 : listener->longestBody))
      return Write(Refused(413, "This is too long."));
    if (bodyLength <= SmallBody) return ReadBody();
    Enter([this] {
      Find();
      if (!place->route->takesLong) throw Refusal(413, "This is too long.");
      player = place->api->player(request);
      place->route->takesLong(player, bodyLength);
      asio::post(listener->network, [self = shared_from_this()] {
        self->listener->held.Begin(self->holding, self->request.caller, self->player.id);
        self->ReadBody();
      });
    });
  }

  // Who waits may be sent away: nobody but `held` keeps him meanwhile, and then nothing is done for him any more.
  void Do(Crew& crew, std::function<void()> what, int kind = 0) {
    auto work = [weak = weak_from_this(), what = std::move(what)] {
      if (auto self = weak.lock()) self->Try(what);
    };
    crew.Do(client, std::move(work), kind);
  }

  std::function<void(Turn)> AtDoor(std::function<void(Turn)> what) {  // which he does when it is his turn
    return [listener = listener, client = client, weak = weak_from_this(), what = std::move(what)](Turn turn) {
      listener->workers.door.Do(client, [listener, weak, what, turn = std::move(turn)] {
        if (auto self = weak.lock()) self->Try([&] { what(turn); });
      });
    };
  }

  void Enter(std::function<void()> what) {
    Try([&] {
      auto enter = AtDoor([what = std::move(what)](const Turn&) { what(); });
      if (Turn now = listener->atDoor.Take(request.caller, client.PlaceAtAddress(), enter)) enter(std::move(now));
    });
  }

  void Find() {
    Translate(parser->get(), request);
    if (!IsUtf8(request.path)) throw Refusal(404, "There is nothing here.");
    place = listener->Find(request);
    if (!place) throw Refusal(404, "There is no " + request.method + " " + request.path + " here.");
  }

  void ReadBody() {
    if (unseen.size() >= bodyLength) return OnBody();
    ReadMore([this](size_t before) {
      WaitWhileItMoves(unseen.size() - before);
      ReadBody();
    });
  }

  void OnBody() {
    questions.Add(1);
    Wait(listener->asking, [lately = int(questions.Taken())] { return lately; });
    keepOpen = parser->get().keep_alive();
    std::string next = unseen.substr(bodyLength);
    unseen.resize(bodyLength);
    request.body = std::exchange(unseen, std::move(next));
    Count(0);
    Enter([this] { Answer(); });
  }

  void Answer() {
    if (!place) Find();
    const Route& route = *place->route;
    if (!route.open) {
      player = place->api->player(request);
      client = {listener->workers.accounts.Of(player.id), listener->workers.households.Of(request.caller)};
    }
    const Price price = route.price ? route.price(player, request) : Price();
    const std::string& account = route.open ? price.account : player.id;
    if (account.empty()) return Work(price.cost);  // a connection asks one thing at a time
    if (route.open) client.single = listener->workers.accounts.Of(account);
    Turns& turns = route.open ? listener->intoAccount : listener->ofAccount;
    Turn now = turns.Take(account, client.PlaceAtAddress(), AtDoor([this, cost = price.cost](Turn got) {
                            turn = std::move(got);
                            Work(cost);
                          }));
    if (!now) return LetOthersStay();  // another thread has it, or will
    turn = std::move(now);
    Work(price.cost);
  }

  void LetOthersStay() {  // his account has asked for something else already
    asio::post(listener->network, [self = shared_from_this()] {
      constexpr int most = std::numeric_limits<int>::max();
      if (self->line == &self->listener->asking) self->Wait(self->listener->asking, [] { return most; });
    });
  }

  void Work(Cost cost) {
    if (cost == Cost::Little && client.HasTakenMuch()) cost = Cost::Much;
    const bool isShort = cost == Cost::Little || cost == Cost::Much;
    // Who shows an account, who signs in to one and who does neither wait apart, each among his like.
    const char* like = !turn ? "strangers at " : place->route->open ? "who sign in at " : "";
    const std::string who = like + (isShort ? request.caller : NetworkOf(request.caller));
    auto goOn = AtDoor([this, cost](Turn got) {
      callersTurn = std::move(got);
      Hand(cost);
    });
    Turn now = listener->ofCaller[size_t(cost)].Take(who, client.PlaceAtAddress(), std::move(goOn));
    if (!now) return;  // another thread has it
    callersTurn = std::move(now);
    Hand(cost);
  }

  void Hand(Cost cost) {
    Workers& workers = listener->workers;
    if (cost == Cost::Little) return Do(workers.quick, [this] { WorkNow(); });
    if (cost == Cost::Much) return Do(workers.patient, [this] { WorkNow(); });
    client.own = workers.guessers.Of(NetworkOf(request.caller));
    auto check = [this, latest = std::chrono::steady_clock::now() + ForPasswords] {
      if (std::chrono::steady_clock::now() > latest)
        throw Refusal(503, "Very many players are signing in. Please try again in a moment.");
      WorkNow();
    };
    Do(workers.passwords, check, int(cost));
  }

  void WorkNow() {
    if (request.method == "GET" || request.Header(Repeats::header).empty())
      return place->route->answer(player, request, Later());
    listener->repeats->Do(player.id, request, Later(), [this](const Reply& reply) {
      try {
        place->route->answer(player, request, reply);
      } catch (...) {
        reply(Failed(std::current_exception(), place->api->refuse));
      }
    });
  }

  template <class What>
  void Try(What what) {
    try {
      what();
    } catch (...) {
      Later()(Failed(std::current_exception(), place ? place->api->refuse : Refused));
    }
  }

  Reply Later() {
    return [self = shared_from_this()](WebAnswer answer) {
      if (answer.type.starts_with("text/html"))
        answer.body = WithWords(answer.body, self->request.Header("accept-language"));
      asio::post(self->listener->network,
                 [self, answer = std::move(answer)]() mutable { self->Write(std::move(answer)); });
    };
  }

  void Write(WebAnswer answer) {
    answered = true;
    unread = std::numeric_limits<int>::max();
    callersTurn.reset();
    turn.reset();
    came = std::chrono::steady_clock::now();
    const bool isOutAtOnce = answer.body.size() <= OutAtOnce && Unread() == 0;
    if (!isOutAtOnce) Wait(listener->slow);
    Free(request.body);
    response.result(unsigned(answer.status));
    response.set(http::field::content_type, answer.type);
    response.set(http::field::cache_control, "no-store");
    response.keep_alive(keepOpen);
    response.body() = std::move(answer.body);
    response.prepare_payload();
    writer.emplace(response);
    listener->held.Begin(holding, request.caller, player.id);
    Count(0);
    stream.expires_after(Patience);
    WriteOn();
  }

  void WriteOn() {
    http::async_write_some(stream, *writer, [self = shared_from_this()](beast::error_code error, size_t count) {
      const bool goesOn = !error && !self->writer->is_done();
      if (!goesOn) Free(self->response);
      self->Count(count);
      if (goesOn) self->WaitWhileItMoves(count);
      else self->StopWaiting();
      if (goesOn) self->WriteOn();
      else if (error) self->HangUp();
      else if (!self->keepOpen) self->Close();
      else self->Read();
    });
  }

  void HangUp() {  // without a word
    End();
    Drop();
    listener->held.Remove(holding);
  }

  void End() {
    StopWaiting();
    if (!std::exchange(answered, true) && !isProxy) listener->calls->Of(caller)->Add(Entrance::InVain);
  }

  // What is still on its way is read: left lying, it would take the answer with it.
  void Close() {
    End();
    beast::error_code ignored;
    stream.socket().shutdown(tcp::socket::shutdown_send, ignored);
    KeepNothing();
    Wait(listener->slow);
    stream.expires_after(Patience);
    Free(unseen);
    Count(0);
    Drain();
  }
  void Drain() {
    unseen.resize(ReadAtOnce);
    stream.async_read_some(asio::buffer(unseen), [self = shared_from_this()](beast::error_code error, size_t) {
      if (!error) return self->Drain();
      self->StopWaiting();
      self->listener->held.Remove(self->holding);
    });
  }

  std::shared_ptr<WebListener> listener;
  const std::string caller;
  const bool isProxy;
  std::shared_ptr<Share> owner;  // the account shown here last, or all at his address who show none; of a proxy: nobody
  bool isPlayers = false;        // it is an account
  Waiters* line = nullptr;       // in which he waits, at this place
  uint64_t waiting = 0, holding = 0;
  // He, his question or his answer: looked at once
  std::chrono::steady_clock::time_point came = std::chrono::steady_clock::now();
  size_t movedMeanwhile = 0;  // bytes, since he waits
  int unread = 0;             // likewise, when it was looked at last
  Share questions;            // asked over this connection lately
  beast::tcp_stream stream;
  std::string unseen;  // has been read, and not been looked at
  std::optional<http::request_parser<http::empty_body>> parser;
  size_t headLength = 0, bodyLength = 0;
  WebRequest request;
  std::shared_ptr<Share> taken = std::make_shared<Share>();  // over this connection
  Client client;
  std::optional<WebListener::Place> place;
  Account player;
  Turn turn, callersTurn;  // of his account and of his address, until the answer is there
  http::response<http::string_body> response;
  std::optional<http::response_serializer<http::string_body>> writer;
  bool keepOpen = false, answered = false;
};

}  // namespace

WebServer::WebServer(asio::io_context& network, Workers& workers, Held& held, const ServerSettings& settings)
    : listener(std::make_shared<WebListener>(network, workers, held, settings)),
      entrance(std::make_unique<Entrance>(network, settings, settings.webPort)) {}

WebServer::~WebServer() {  // who still waits holds the listener
  for (Turns* turns : {&listener->atDoor, &listener->ofAccount, &listener->intoAccount}) turns->Close();
  for (Turns& turns : listener->ofCaller) turns.Close();
  listener->repeats->Clear();
  listener->held.Clear();
}

int WebServer::Port() const { return entrance->Port(); }

void WebServer::Start(std::vector<WebApi> apis) {
  listener->apis = std::move(apis);
  listener->calls = entrance->calls;
  entrance->Open([listener = listener](tcp::socket socket) {
    std::make_shared<WebConnection>(listener, std::move(socket))->Start();
  });
}

}  // namespace Backend
