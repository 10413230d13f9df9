#include "server/web_server.h"

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>

#include "server/accounts.h"
#include "server/listen.h"
#include "server/refusal.h"
#include "server/settings.h"
#include "server/waiters.h"
#include "server/web_page.h"
#include "server/workers.h"

namespace Backend {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::ip::tcp;

namespace {

constexpr size_t LongestHead = 16 << 10;
constexpr size_t SmallBody = 16 << 10;  // a longer one is taken only from who has signed in
const beast::error_category& HttpErrors = http::make_error_code(http::error::end_of_stream).category();
constexpr int MostWaiting = 200;                     // to have a password checked: some ten seconds' work
constexpr auto Patience = std::chrono::seconds(60);  // for a whole request, and between two of them
constexpr auto ToReadTheLast = std::chrono::seconds(2);

bool IsUtf8(const std::string& text) {
  try {
    return !Json(text).dump().empty();
  } catch (const Json::exception&) {
    return false;
  }
}

std::string SmallLetters(std::string_view text) {
  std::string small(text);
  for (char& c : small) c = char(std::tolower(static_cast<unsigned char>(c)));
  return small;
}

WebRequest Translate(const http::request<http::string_body>& from) {
  WebRequest request;
  request.method = std::string(from.method_string());
  std::string_view target(from.target().data(), from.target().size());
  size_t question = std::min(target.find('?'), target.size());
  request.path = DecodeUrl(target.substr(0, question), false);
  request.query = ParseForm(target.substr(std::min(question + 1, target.size())));
  for (auto& field : from) request.headers[SmallLetters(std::string(field.name_string()))] = std::string(field.value());
  return request;
}

// The last address in the list is the one that our proxy itself has seen.
std::string ForwardedFor(const std::string& list) {
  std::string last = list.substr(list.rfind(',') + 1);
  return last.substr(std::min(last.find_first_not_of(' '), last.size()));
}

}  // namespace

struct WebListener {
  WebListener(asio::io_context& network, Workers& workers, const ServerSettings& settings)
      : network(network),
        workers(workers),
        acceptor(Listen(network, settings.address, settings.webPort)),
        proxy(settings.proxy),
        longestBody(size_t(settings.limits.callKilobytes) << 10),
        waiters(settings.limits.connections) {}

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
  tcp::acceptor acceptor;
  const std::string proxy;
  const size_t longestBody;
  Waiters waiters;
  std::vector<WebApi> apis;
};

namespace {

// One caller, who may ask several times over the same connection.
class WebConnection : public std::enable_shared_from_this<WebConnection> {
public:
  WebConnection(std::shared_ptr<WebListener> from, tcp::socket socket)
      : listener(std::move(from)), caller(CallerOf(socket)), stream(std::move(socket)) {}

  void Read() {
    parser.emplace();
    parser->header_limit(LongestHead);
    parser->body_limit(listener->longestBody);
    if (caller != listener->proxy)
      waiting = listener->waiters.Add(caller, [weak = weak_from_this()] {
        if (auto self = weak.lock()) self->stream.close();
      });
    stream.expires_after(Patience);
    http::async_read_header(stream, buffer, *parser,
                            [self = shared_from_this()](beast::error_code error, size_t) { self->OnHead(error); });
  }

private:
  void OnHead(beast::error_code error) {
    if (error) return OnBroken(error);
    request = Translate(parser->get());
    request.caller = caller == listener->proxy ? ForwardedFor(request.Header("x-forwarded-for")) : caller;
    if (!IsUtf8(request.path)) return Write(Refused(404, "There is nothing here."));
    place = listener->Find(request);
    if (!place) return Write(Refused(404, "There is no " + request.method + " " + request.path + " here."));
    const auto length = parser->content_length();
    if (length ? *length <= SmallBody : parser->is_done()) return ReadBody();
    if (!place->route->open) return AskWho();
    if (length) return Write(Refused(413, "This is too long."));
    parser->body_limit(SmallBody);
    ReadBody();
  }

  void AskWho() {
    asio::post(listener->workers.quick, [self = shared_from_this()] {
      self->Try([&] {
        self->place->api->player(self->request);
        asio::post(self->listener->network, [self] { self->ReadBody(); });
      });
    });
  }

  void ReadBody() {
    http::async_read(stream, buffer, *parser,
                     [self = shared_from_this()](beast::error_code error, size_t) { self->OnBody(error); });
  }

  void OnBody(beast::error_code error) {
    listener->waiters.Remove(caller, waiting);
    if (error) return OnBroken(error);
    request.body = std::move(parser->get().body());
    asio::post(listener->workers.quick, [self = shared_from_this()] { self->Try([&] { self->Answer(); }); });
  }

  void OnBroken(beast::error_code error) {
    if (error == http::error::body_limit) return Write(Refused(413, "This is too long."));
    if (error == http::error::end_of_stream || error.category() != HttpErrors) return Close();
    Write(Refused(400, "This is no HTTP request."));
  }

  void Answer() {  // on a worker
    const Route& route = *place->route;
    Account player = route.open ? Account() : place->api->player(request);
    if (!route.slow || !route.slow(request)) return route.answer(player, request, Later());
    Workers& workers = listener->workers;
    if (workers.waitingForSlow >= MostWaiting)
      throw Refusal(503, "Very many players are signing in. Please try again in a moment.");
    workers.waitingForSlow++;
    asio::post(workers.slow, [self = shared_from_this(), player, &workers] {
      self->Try([&] { self->place->route->answer(player, self->request, self->Later()); });
      workers.waitingForSlow--;
    });
  }

  template <class What> void Try(What what) {
    try {
      what();
    } catch (...) {
      Later()(Failed(std::current_exception(), place->api->refuse));
    }
  }

  Reply Later() {
    return [self = shared_from_this()](WebAnswer answer) {
      asio::post(self->listener->network,
                 [self, answer = std::move(answer)]() mutable { self->Write(std::move(answer)); });
    };
  }

  void Write(WebAnswer answer) {
    listener->waiters.Remove(caller, waiting);
    keepOpen = parser->is_done() && parser->get().keep_alive();
    response = {};
    response.result(unsigned(answer.status));
    response.set(http::field::content_type, answer.type);
    response.set(http::field::cache_control, "no-store");
    response.keep_alive(keepOpen);
    if (answer.type.starts_with("text/html")) answer.body = WithWords(answer.body, request.Header("accept-language"));
    response.body() = std::move(answer.body);
    response.prepare_payload();
    stream.expires_after(Patience);
    http::async_write(stream, response, [self = shared_from_this()](beast::error_code error, size_t) {
      if (error || !self->keepOpen) return self->Close();
      self->Read();
    });
  }

  // What is still on its way is read: left lying, it would take the answer with it.
  void Close() {
    listener->waiters.Remove(caller, waiting);
    beast::error_code ignored;
    stream.socket().shutdown(tcp::socket::shutdown_send, ignored);
    stream.expires_after(ToReadTheLast);
    Drain();
  }
  void Drain() {
    buffer.clear();
    stream.async_read_some(buffer.prepare(SmallBody), [self = shared_from_this()](beast::error_code error, size_t) {
      if (!error) self->Drain();
    });
  }

  std::shared_ptr<WebListener> listener;
  const std::string caller;
  uint64_t waiting = 0;
  beast::tcp_stream stream;
  beast::flat_buffer buffer;
  std::optional<http::request_parser<http::string_body>> parser;
  WebRequest request;
  std::optional<WebListener::Place> place;
  http::response<http::string_body> response;
  bool keepOpen = false;
};

}  // namespace

WebServer::WebServer(asio::io_context& network, Workers& workers, const ServerSettings& settings)
    : listener(std::make_shared<WebListener>(network, workers, settings)) {}

WebServer::~WebServer() = default;

int WebServer::Port() const { return listener->acceptor.local_endpoint().port(); }

void WebServer::Start(std::vector<WebApi> apis) {
  listener->apis = std::move(apis);
  AcceptAll(listener->acceptor, [listener = listener](tcp::socket socket) {
    std::make_shared<WebConnection>(listener, std::move(socket))->Read();
  });
}

}  // namespace Backend
