#pragma once

#include "engine/base/tasks/Task.h"
#include "framework/app/Backend.h"

namespace fernhill {

// Tells the backend of each order. While it doesn't answer, the orders wait in the save; the latest of each product
// counts, as on the backend.
class OrderRecords {
public:
    void Add(Backend::OrderRecord record);
    bool IsSending() const { return !m_request.IsIdle(); }
    void Update(); // every frame; tries again once a minute

private:
    Task<> SendAll();

    double m_nextTry = 0; // real time
    TaskScope m_request;
};

} // namespace fernhill
