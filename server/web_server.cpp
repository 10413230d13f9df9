#include "server/web_server.h"

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>

#include "server/accounts.h"
#include "server/listen.h"
#include "server/refusal.h"
#include "server/workers.h"

namespace Backend {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::ip::tcp;

namespace {

constexpr size_t LongestHead = 16 << 10, LongestBody = 4 << 20;
const beast::error_category& HttpErrors = http::make_error_code(http::error::end_of_stream).category();
constexpr int MostWaiting = 200;                     // to have a password checked: some ten seconds' work
constexpr auto Patience = std::chrono::seconds(60);  // for a whole request, and between two of them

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

WebRequest Translate(http::request<http::string_body>& from) {
  WebRequest request;
  request.method = std::string(from.method_string());
  std::string_view target(from.target().data(), from.target().size());
  size_t question = std::min(target.find('?'), target.size());
  request.path = DecodeUrl(target.substr(0, question), false);
  request.query = ParseForm(target.substr(std::min(question + 1, target.size())));
  for (auto& field : from) request.headers[SmallLetters(std::string(field.name_string()))] = std::string(field.value());
  request.body = std::move(from.body());
  return request;
}

}  // namespace

struct WebListener {
  WebListener(asio::io_context& network, Workers& workers, const std::string& address, int port)
      : network(network), workers(workers), acceptor(Listen(network, address, port)) {}

  struct Place {
    const WebApi& api;
    const Route& route;
  };
  std::optional<Place> Find(const WebRequest& request) const {
    for (const WebApi& api : apis) {
      for (const Route& route : api.routes) {
        bool below = route.path.ends_with('/') && request.path.starts_with(route.path);
        if (route.method == request.method && (below || request.path == route.path)) return Place{api, route};
      }
    }
    return {};
  }

  asio::io_context& network;
  Workers& workers;
  tcp::acceptor acceptor;
  std::vector<WebApi> apis;
};

namespace {

// One caller, who may ask several times over the same connection.
class WebConnection : public std::enable_shared_from_this<WebConnection> {
public:
  WebConnection(std::shared_ptr<WebListener> listener, tcp::socket socket)
      : listener(std::move(listener)), stream(std::move(socket)) {}

  void Read() {
    parser.emplace();
    parser->header_limit(LongestHead);
    parser->body_limit(LongestBody);
    stream.expires_after(Patience);
    http::async_read(stream, buffer, *parser,
                     [self = shared_from_this()](beast::error_code error, size_t) { self->OnRead(error); });
  }

private:
  void OnRead(beast::error_code error) {
    keepOpen = !error && parser->get().keep_alive();
    if (error == http::error::body_limit) return Write(Refused(413, "This is too long."));
    if (error == http::error::end_of_stream) return Close();
    if (error) return error.category() == HttpErrors ? Write(Refused(400, "This is no HTTP request.")) : Close();
    WebRequest request = Translate(parser->get());
    auto place = IsUtf8(request.path) ? listener->Find(request) : std::nullopt;
    if (!place) return Write(Refused(404, "There is nothing here."));
    if (!place->route.slow) return Hand(listener->workers.quick, *place, std::move(request));
    if (listener->workers.waitingForSlow >= MostWaiting)
      return Write(Refused(503, "Very many players are signing in. Please try again in a moment."));
    listener->workers.waitingForSlow++;
    Hand(listener->workers.slow, *place, std::move(request));
  }

  void Hand(asio::thread_pool& threads, WebListener::Place place, WebRequest request) {
    asio::post(threads, [self = shared_from_this(), place, request = std::move(request)] {
      self->Answer(place.api, place.route, request);
      if (place.route.slow) self->listener->workers.waitingForSlow--;
    });
  }

  void Answer(const WebApi& api, const Route& route, const WebRequest& request) {  // on a worker
    Reply reply = [self = shared_from_this()](WebAnswer answer) {
      asio::post(self->listener->network,
                 [self, answer = std::move(answer)]() mutable { self->Write(std::move(answer)); });
    };
    try {
      route.answer(route.open ? Account() : api.player(request), request, reply);
    } catch (...) {
      reply(Failed(std::current_exception(), api.refuse));
    }
  }

  void Write(WebAnswer answer) {
    response = {};
    response.result(unsigned(answer.status));
    response.set(http::field::content_type, answer.type);
    response.set(http::field::cache_control, "no-store");
    response.keep_alive(keepOpen);
    response.body() = std::move(answer.body);
    response.prepare_payload();
    stream.expires_after(Patience);
    http::async_write(stream, response, [self = shared_from_this()](beast::error_code error, size_t) {
      if (error || !self->keepOpen) return self->Close();
      self->Read();
    });
  }

  void Close() {
    beast::error_code ignored;
    stream.socket().shutdown(tcp::socket::shutdown_send, ignored);
  }

  std::shared_ptr<WebListener> listener;
  beast::tcp_stream stream;
  beast::flat_buffer buffer;
  std::optional<http::request_parser<http::string_body>> parser;
  http::response<http::string_body> response;
  bool keepOpen = false;
};

}  // namespace

WebServer::WebServer(asio::io_context& network, Workers& workers, const std::string& address, int port)
    : listener(std::make_shared<WebListener>(network, workers, address, port)) {}

WebServer::~WebServer() = default;

int WebServer::Port() const { return listener->acceptor.local_endpoint().port(); }

void WebServer::Start(std::vector<WebApi> apis) {
  listener->apis = std::move(apis);
  AcceptAll(listener->acceptor, [listener = listener](tcp::socket socket) {
    std::make_shared<WebConnection>(listener, std::move(socket))->Read();
  });
}

}  // namespace Backend
