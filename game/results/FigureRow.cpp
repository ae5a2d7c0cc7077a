#include "FigureRow.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/shell/widgets/CountUp.h"

REGISTER_COMPONENT(FigureRow)

void FigureRow::Show(const std::string& term, float value, std::function<std::string(float)> write, double delay) {
    Show(term, "");
    CountUp(*m_value, {.to = value, .write = std::move(write), .delay = delay});
}

void FigureRow::Show(const std::string& term, const std::string& value) {
    GetObject().SetActive(true);
    m_key->SetTerm(term);
    m_value->SetText(value);
}
