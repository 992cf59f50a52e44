/*
 * Queues order records in the save and sends them to the backend one after another. Add stores a
 * record and asks for a send at once; Update starts SendAll when the pause is over, no request
 * runs and the cloud is configured. A record leaves the save only after the backend has accepted
 * it.
 */
#include "services/purchase/OrderRecords.h"

#include "engine/base/time/FrameTime.h"
#include "framework/app/GameApp.h"
#include "framework/save/DB.h"

namespace fernhill {

namespace {

using Record = Backend::OrderRecord;
using Records = OrderedMap<std::string, Record>; // by product

constexpr char WaitingKey[] = "UnrecordedOrders";

Records Waiting()
{
    return DB::GetDictionary<std::string, Record>(WaitingKey);
}

void SetWaiting(const Records& records)
{
    records.Empty() ? DB::DeleteKey(WaitingKey) : DB::SetDictionary(WaitingKey, records);
}

} // namespace

void OrderRecords::Add(Record record)
{
    Records waiting = Waiting();
    waiting[record.purchaseId] = std::move(record);
    SetWaiting(waiting);
    // Lifts the pause. If a request is running, Update returns now and a later call starts the
    // next one as soon as that ends.
    m_nextTry = 0;
    Update();
}

void OrderRecords::Update()
{
    constexpr double Pause = 60; // seconds
    if (RealTime() < m_nextTry || IsSending() || !GameApp::Instance->Cloud().IsConfigured())
        return;
    m_nextTry = RealTime() + Pause;
    m_request.Start(SendAll(), "OrderRecords");
}

// The same product may be ordered again meanwhile.
Task<> OrderRecords::SendAll()
{
    const Records records = Waiting();
    for (const auto& [product, record] : records) {
        const bool isRecorded = co_await GameApp::Instance->Cloud().GenPurchaseOrder(record);
        // The first refusal ends the round; this record and those after it stay stored.
        if (!isRecorded)
            co_return;
        // Read again, because Add may have changed the save during the wait. A newer record with
        // other data stays and is sent in a later round.
        Records waiting = Waiting();
        if (const Record* const latest = waiting.Find(product); latest && latest->data == record.data) {
            waiting.Remove(product);
            SetWaiting(waiting);
        }
    }
}

} // namespace fernhill
