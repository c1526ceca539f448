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

// Answers the request and makes a link of its connection. The link runs on the stream's io_context, and must be
// destroyed before it. onNews is called from there whenever polling the link would tell something new.
std::unique_ptr<ILink> AcceptSocket(TlsStream stream, const UpgradeRequest& request, std::function<void()> onNews);

}
