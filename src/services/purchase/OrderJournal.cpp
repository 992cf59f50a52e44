/*
 * Keeps a list of orders in memory and mirrors it in a JSON file in the user folder. Load replaces
 * the list with the file's content; Add and Remove build a changed copy and hand it to Write.
 */
#include "services/purchase/OrderJournal.h"

#include "engine/device/Files.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

constexpr char DamagedEnding[] = ".damaged";

} // namespace

std::filesystem::path OrderJournal::File()
{
    return Files::UserFolder() / "orders.json";
}

void OrderJournal::DeleteFiles()
{
    // The endings are appended to the file name itself, as in "orders.json.damaged"; the empty one
    // stands for the journal.
    for (const char* ending : {"", ".tmp", DamagedEnding})
        std::filesystem::remove(File() += ending);
}

void OrderJournal::Load()
{
    const std::string text = Files::Read(File()).value_or("");
    m_orders.clear();
    try {
        ReadJson(text, m_orders);
    } catch (const JsonError& error) {
        GameDebug::LogError("OrderJournal", error.what());
        // Reading may have filled part of the list before it threw.
        m_orders.clear();
        Files::Disk().Rename(File(), File() += DamagedEnding);
    }
    // Null entries are dropped, so readers of Orders() meet none in gives.
    for (PurchaseOrder& order : m_orders)
        std::erase(order.gives, nullptr);
}

void OrderJournal::Add(const PurchaseOrder& order)
{
    std::vector<PurchaseOrder> orders = m_orders;
    orders.push_back(order);
    Write(std::move(orders));
}

void OrderJournal::Remove(const std::string& orderId)
{
    std::vector<PurchaseOrder> orders = m_orders;
    std::erase_if(orders, [&](const PurchaseOrder& order) { return order.orderId == orderId; });
    Write(std::move(orders));
}

void OrderJournal::Write(std::vector<PurchaseOrder> orders)
{
    // The file comes first: if writing throws, m_orders still holds the former list.
    Files::WriteSafely(File(), ToRecordJson(orders));
    m_orders = std::move(orders);
}

} // namespace fernhill
