#include "PlayerProfileDataItem.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"

REGISTER_COMPONENT(PlayerProfileDataItem)

void PlayerProfileDataItem::Set(const std::string& a_title, int a_count) {
    m_title->SetTerm(a_title);
    m_count->SetText(engine::Number(a_count, "#,##0"));
}
