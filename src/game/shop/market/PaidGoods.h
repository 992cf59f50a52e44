#pragma once

#include "game/core/tables/ShopTables.h"
#include "game/hud/rewards/UIRewardItemModule.h"
#include "ui/windows/UIBase.h"

// The cards of what the shop sells for money.
namespace fernhill {

class DiamondPackView final : public UIBase {
public:
    static constexpr int MostPacks = 6;
    static constexpr int BasePurchaseCode = 1; // the price that all packs are compared with

    DiamondPackView(Ref<Node> node, ShopSettingData::DiamondItem pack);
    void RefreshPrice(); // the store may have answered since

private:
    int ValuePercent() const; // diamonds for the money; 100 for the first pack
    void Buy();

    ShopSettingData::DiamondItem diamondItem;
    Child<Node> icon{this, "Icon"};
    Child<Label> diamondCount{this, "Count"}, cost{this, "Cost"}, hotText{this, "MoreText"};
    Child<Button> btn{this, "BuyBtn"};
    Child<UIRewardItemModule> m_cardPackage{this, "m_panelCard"};
};

class PackageView final : public UIBase {
public:
    static constexpr int ItemSlots = 5;

    PackageView(Ref<Node> node, ShopSettingData::PackageItem package);
    bool IsOffered() const { return !packageItem.LimitCheck(); }

private:
    void ShowLook();
    void ShowTitle() { name->SetText(packageItem.GetItemName()); }
    void ShowContents();
    void Buy();

    ShopSettingData::PackageItem packageItem;
    Child<Image> icon{this, "PackageIcon"}, tag{this, "Tag"}, nameFlag{this, "TitleBg"};
    Child<Label> name{this, "Title"};
    Child<Node> diamondTrans{this, "DiamondIcon"}, energyTrans{this, "EnergyIcon"};
    Child<Label> diamondCount{this, "DiamondCount"}, energyCount{this, "EnergyCount"};
    Children<UIRewardItemModule> packageIcons{this, "Item", 1, ItemSlots};
    Child<Button> btn{this, "BuyBtn"};
    Child<Label> priceText{btn, "Text"};
};

} // namespace fernhill
