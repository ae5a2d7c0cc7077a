#include "GenericInfoPopUp.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Layouts.h"

REGISTER_COMPONENT(GenericInfoPopUp)

void GenericInfoPopUp::OnEnable() {
    if (scroller) scroller->SetPosition({0, 1});
}
