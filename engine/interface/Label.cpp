#include "Elements.h"

#include "Typesetting.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/text/Localisation.h"

namespace engine {

REGISTER_COMPONENT(Label)

void Label::OnCreate() {
    if (!m_term.empty()) Translate();
    Localisation::Get().m_onChanged.Add(this, &Label::Translate);
}

void Label::Translate() {
    if (!m_term.empty()) m_text = Localisation::Get().Translate(m_term);
}

void Label::SetText(const std::string& text) {
    m_term.clear();
    m_text = text;
}

void Label::SetTerm(const std::string& term) {
    m_term = term;
    Translate();
}

Vec2 Label::Measure() const {
    const Rect* rect = GetObject().Get<Rect>();
    return SetType(*this, rect ? rect->GetSize() : Vec2(0), true).size;
}

std::string Label::FindLink(Vec2 canvasPoint) const {
    const Rect* rect = GetObject().Get<Rect>();
    if (!rect) return {};
    const Placing placing = rect->GetPlacing();
    const Box box = placing.LocalBox();
    const Vec2 local = placing.ToLocal(canvasPoint), point{local.x - box.low.x, box.high.y - local.y};
    const TextBlock block = SetType(*this, placing.size);
    for (const TextLetter& letter : block.letters)
        if (Box{letter.at, letter.at + Vec2(letter.width, block.letterSize)}.Contains(point))
            return block.spans[letter.span].link;
    return {};
}

} // namespace engine
