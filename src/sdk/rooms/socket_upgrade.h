#pragma once

#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/http/message.hpp>
#include <boost/beast/http/string_body.hpp>
#include <boost/beast/ssl.hpp>
#include <functional>
#include <memory>

#include "sdk/rooms/link.h"

// The server's end of a SocketLink. Beast is slow to compile, so only socket_link.cpp and the listener include this.
namespace quintara::sdk {

using TlsStream = boost::beast::ssl_stream<boost::beast::tcp_stream>;
using UpgradeRequest = boost::beast::http::request<boost::beast::http::string_body>;

// Accepts the upgrade request and turns its connection into a link. The link uses the stream's io_context, and must be
// destroyed before it. onNews is called on the thread of the io_context whenever there is something new to poll.
std::unique_ptr<ILink> AcceptSocket(TlsStream stream, const UpgradeRequest& request, std::function<void()> onNews);

}
