#pragma once

namespace fernhill::engine {

// Web requests whose reply is still awaited. In virtual time a test waits for them, since servers answer in real time.
int CountOpenRequests();

} // namespace fernhill::engine
