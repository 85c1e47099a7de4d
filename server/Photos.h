#pragma once

#include "server/HttpServer.h"

namespace server {

class Store;

// Players' photos have addresses of their own: one that gives a player's, named by `userid` in its query, and
// one that takes a new one, as a form with `userid`, `sessionid` and the picture itself in `profile`.
HttpAnswer showPhoto(Store& store, const HttpRequest& request);
HttpAnswer takePhoto(Store& store, const HttpRequest& request);

}  // namespace server
