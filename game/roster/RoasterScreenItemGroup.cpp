#include "RoasterScreenItemGroup.h"

#include "RoasterScreenItem.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"

using namespace engine;

REGISTER_COMPONENT(RoasterScreenItemGroup)

void RoasterScreenItemGroup::InitGroup() {
    if (rosterItems.empty()) rosterItems.emplace_back(GetObject().GetInChildren<RoasterScreenItem>());
    while (static_cast<int>(rosterItems.size()) < maxChildCount)
        rosterItems.emplace_back(GetWorld().Copy(rosterItems[0]->GetObject(), &GetObject())->Get<RoasterScreenItem>());
}

void RoasterScreenItemGroup::Fill(const std::vector<std::shared_ptr<MySuperStar>>& stars, std::size_t first,
                                  bool isSelectable) {
    InitGroup();
    for (std::size_t i = 0; i < rosterItems.size(); ++i) {
        const bool isUsed = static_cast<int>(i) < maxChildCount && first + i < stars.size();
        rosterItems[i]->GetObject().SetActive(isUsed);
        if (isUsed) rosterItems[i]->Init(stars[first + i], isSelectable, true);
    }
}
