/*
 * Declares the gift windows as thin subclasses of OfferWindow, which keeps the layout and the flow
 * while they provide the goods and the purchase. The weekly gifts have a shared class in between,
 * so that their three kinds differ only in the UI name.
 */
#pragma once

#include "game/shop/gifts/OfferWindow.h"

namespace fernhill {

class UIStarterGift final : public OfferWindow {
public:
    // Merge items beyond these slots are logged as an error and not shown. Diamonds and energy
    // have labels of their own here and take no slot.
    static constexpr int ItemSlots = 3;
    UIStarterGift();

private:
    std::string GetUIName() const override { return "UIStarterGift"; }
    void OnPreShow() override;
    void OnUpdate() override;
    Goods GetGoods() const override;
    std::string GetTimeStr() const override;
    void OnBuy() override;

    // Shown only while the countdown runs; the time text itself belongs to the base class.
    Child<Node> m_time{this, "Time"};
};

// Sells the shop table's novice package.
class UINoviceGift final : public OfferWindow {
public:
    static constexpr int ItemSlots = 6;
    UINoviceGift();

private:
    std::string GetUIName() const override { return "UINoviceGift"; }
    void BeforeCreate() override;
    Goods GetGoods() const override;
    void OnBuy() override;
};

// The only gift here that fills in how many are left and the limit.
class UIEnergyGift final : public OfferWindow {
public:
    static constexpr int Slots = 3;
    UIEnergyGift();

private:
    std::string GetUIName() const override { return "UIEnergyGift"; }
    Goods GetGoods() const override;
    std::string GetTimeStr() const override;
    void OnBuy() override;
};

// Shows today's weekly gift. Each kind of gift has a subclass, for its own layout.
class WeeklyGiftWindow : public OfferWindow {
public:
    // Shared by the three layouts, so each prefab needs four slots; those without a reward are
    // hidden.
    static constexpr int Slots = 4;
    WeeklyGiftWindow();

private:
    void OnPreShow() override;
    Goods GetGoods() const override;
    std::string GetTimeStr() const override;
    void OnBuy() override;
};

class UIRefillGift final : public WeeklyGiftWindow {
    std::string GetUIName() const override { return "UIRefillGift"; }
};

class UIScissorGift final : public WeeklyGiftWindow {
    std::string GetUIName() const override { return "UIScissorGift"; }
};

class UIMixGift final : public WeeklyGiftWindow {
    std::string GetUIName() const override { return "UIMixGift"; }
};

} // namespace fernhill
