// Opens a port and takes everyone who calls, for as long as the acceptor lives.
#pragma once
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <functional>
#include <optional>
#include <string>

namespace Backend {

boost::asio::ip::tcp::acceptor Listen(boost::asio::io_context& network, const std::string& address, int port);
void AcceptAll(boost::asio::ip::tcp::acceptor& acceptor, std::function<void(boost::asio::ip::tcp::socket)> take);

bool HasHungUp(boost::asio::ip::tcp::socket& socket);  // also when something of his is still unread

// The caller's, in its older form wherever it has one.
boost::asio::ip::address AddressOf(const boost::asio::ip::tcp::socket& socket);

// Whose limits count: an address, or for IPv6 the network that one household has.
std::string CallerOf(const boost::asio::ip::address& address);
std::string CallerOf(const boost::asio::ip::tcp::socket& socket);

// The same for what can be had by the hundred: one subscriber may have 256 such networks.
std::string NetworkOf(const std::string& caller);

// As proxies write them: "10.0.0.7", "10.0.0.7:4711", "2001:db8::7", "[2001:db8::7]:4711". None: it is no address.
std::optional<boost::asio::ip::address> ReadAddress(std::string text);

}  // namespace Backend
