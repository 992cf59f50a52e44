#pragma once

#include "services/purchase/GamePurchase.h"

#include <filesystem>

namespace fernhill {

// The confirmed orders whose goods are not in a save on disk yet, in a file of their own beside the save.
// Every change is on disk when it returns; a disk error throws and changes nothing.
class OrderJournal {
public:
    using PurchaseOrder = GamePurchase::PurchaseOrder;

    static std::filesystem::path File();
    static void DeleteFiles(); // also one that was set aside or half written

    void Load(); // a damaged file is logged and set aside
    void Add(const PurchaseOrder& order);
    void Remove(const std::string& orderId);

    const std::vector<PurchaseOrder>& Orders() const { return m_orders; }

private:
    void Write(std::vector<PurchaseOrder> orders);

    std::vector<PurchaseOrder> m_orders;
};

} // namespace fernhill
