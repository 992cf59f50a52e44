#pragma once

#include "content/Source.h"

#include <map>

namespace fernhill::content {

// An object with these members, in this order.
engine::Value Object(std::initializer_list<engine::Value::Member> members);

// A member that has to be there.
const Source& Required(const Source& holder, std::string_view name);
double Number(const Source& scalar);
int Whole(const Source& holder, std::string_view name);
int Whole(const Source& holder, std::string_view name, int otherwise);

// Refuses every other member: it is a typing error.
void AllowOnly(const Source& holder, std::initializer_list<std::string_view> names);

// All items of the merge boards, with their ids and English names: the rows of art/items.yaml and art/little_items, as
// content/board and the little games number them.
class Catalogue {
public:
    struct Group {
        int id = 0;
        std::string key;     // stem of its text keys: "ItemBakery"
        std::string picture; // stem of its sprites: "Item_Bakery_"
        std::string title;
        std::vector<std::string> names; // by level
        const Source* source = nullptr;
        bool ofLittleGame = false;

        int TopLevel() const { return int(names.size()) - 1; }
        int ItemId(int level) const { return id * 100 + level; }
    };
    struct Chain {
        std::string name;
        Group producer, items;
        int arrives = 0, retires = 0; // player levels; 0 for never
        double value = 1;             // of its smallest item
    };

    // The sources outlive the catalogue. `games` are the little games by name; the names of their items are known in
    // their own files only, so different games may use the same ones.
    Catalogue(const Source& art, const Source& chains, const Source& specials,
              const std::map<std::string, Source>& games = {});

    const std::vector<Chain>& Chains() const { return m_chains; }
    const std::vector<Group>& Specials() const { return m_specials; } // and the little games' items
    std::vector<const Group*> Groups() const;

    const Chain& ChainNamed(const Source& name) const;
    const Chain* ChainOf(int mergeId) const; // of an item or its producer; null for special items
    const Group* FindGroup(int groupId) const;
    int IdOf(const std::string& name, const Source& place) const;
    int IdOf(const Source& name) const { return IdOf(name.text, name); }

    engine::Value Products(const Source& counts) const; // {Wheat: 3} as product items
    engine::Value Rewards(const Source* counts) const;  // {Energy: 10, Scissors: 1} as rewards; null gives none

    Source Texts() const; // titles, names and descriptions by text key

private:
    Group ReadGroup(const std::string& stem, const std::string& name, const Source& steps, const Source& id,
                    const Source& row, const std::string& scope = {});

    std::vector<Chain> m_chains;
    std::vector<Group> m_specials;
    std::map<std::pair<std::string, std::string>, int> m_ids; // by the file that alone knows it, or none, and name
    std::set<int> m_groupIds;
};

} // namespace fernhill::content
