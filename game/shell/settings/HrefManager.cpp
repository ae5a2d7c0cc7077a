#include "HrefManager.h"

#include "SupportLinks.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"

using namespace engine;

REGISTER_COMPONENT(HrefManager)

void HrefManager::OnEnable() { GetObject().Get<Label>()->m_onLink.Hear(this, &HrefManager::OnHrefClick); }

void HrefManager::OnHrefClick(const std::string&) { FollowLink(ReadSupportLinks().privacy); }
