/*
 * Draws a label's text and answers questions about its layout. Drawing, measuring and finding
 * links each set the type anew with SetType, so that the letters' places follow from the same
 * rules and nothing has to be kept in step. The text comes either straight from SetText or from a
 * term, which is translated again whenever the language changes.
 */
#include "Elements.h"

#include "Fonts.h"
#include "Pen.h"
#include "Typesetting.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/text/Localisation.h"

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(Label)

namespace {

// Lives for one Draw: it keeps references to the label and the manner.
class TextDrawer {
public:
    TextDrawer(const Label& label, const Manner& manner, FlatMesh& mesh)
        : m_label(label), m_manner(manner), m_pen(mesh), m_block(SetType(label, manner.size)),
          m_pixels(m_block.letterSize * manner.scale),
          m_faces{&Fonts::Find(label.m_face, m_pixels), &Fonts::Find(BoldOf(label.m_face), m_pixels)} {
        // The H serves as the measure of capitals. The font is rarely of the exact size, so its
        // places are scaled: for 30 pixels drawn from a font of 36 the part is 0.83.
        const SheetPicture& capital = m_faces[0]->Find('H').ink;
        const float part = m_pixels / m_faces[0]->size;
        m_top = capital.low.y * part, m_base = capital.high.y * part;
    }

    void Draw() {
        // All rims come before the first letter, or the rim of one would cover the ink of its
        // neighbour.
        if (m_label.m_outline > 0)
            for (const TextLetter& letter : m_block.letters) DrawRim(letter);
        for (const TextLetter& letter : m_block.letters) DrawLetter(letter);
        if (m_label.m_hasCaret) DrawCaret();
    }

private:
    const Font& FaceOf(const TextLetter& letter) const { return *m_faces[m_block.spans[letter.span].isBold ? 1 : 0]; }

    // Upper left corner of the letter's line, with all faces on one base line. Capitals stand in the middle of the
    // line, whatever room the face keeps above and below.
    Vec2 CornerOf(const TextLetter& letter) const {
        const Font& font = FaceOf(letter);
        // Moves the middle of the capitals to the middle of the line: with 40 pixels, top 10 and
        // base 32 it is 20 - 21 = -1.
        const float shift = m_pixels / 2 - (m_top + m_base) / 2;
        // Nothing for the plain face; for the bold one, the way from its own base line to the
        // plain one.
        const float down = m_base - font.Find('H').ink.high.y * m_pixels / font.size;
        return {letter.at.x * m_manner.scale, std::round(letter.at.y * m_manner.scale + shift) + down};
    }

    void Put(Vec2 corner, const SheetPicture& picture, float part, const Colour& top, const Colour& bottom) {
        if (picture.low == picture.high) return; // a space
        const float base = corner.y + m_base;
        // Shifts points sideways by their height above the base line: 10 pixels up with a lean of
        // 0.2 go 2 to the right, while the base line stays.
        const auto lean = [&](float x, float y) { return Vec2(x + (base - y) * m_label.m_lean, y); };
        const Vec2 low = corner + picture.low * part, high = corner + picture.high * part;
        m_pen.Quad({lean(low.x, low.y), lean(high.x, low.y), lean(high.x, high.y), lean(low.x, high.y)}, picture.uvLow,
                   picture.uvHigh, top, bottom);
    }

    void DrawLetter(const TextLetter& letter) {
        const Font& font = FaceOf(letter);
        const SheetPicture& ink = font.Find(letter.code).ink;
        const float part = m_pixels / font.size;
        const TextSpan& span = m_block.spans[letter.span];
        Colour top = m_label.m_colour, bottom = top;
        if (span.hasColour) {
            // The label's alpha still counts, so coloured words fade along with the rest.
            top = bottom = span.colour.WithAlpha(span.colour.a * top.a);
        } else if (m_label.m_bottom.a > 0) {
            // 0 at the top of capitals and 1 at their base, so that small letters take their share
            // of the same gradient: with top 10 and base 30, one that starts at 16 begins at 0.3.
            // The minimum of 1 avoids a division by zero.
            const auto at = [&](float y) { return (y * part - m_top) / std::max(m_base - m_top, 1.0f); };
            bottom = Lerp(m_label.m_colour, m_label.m_bottom, at(ink.high.y));
            top = Lerp(m_label.m_colour, m_label.m_bottom, at(ink.low.y));
        }
        Put(CornerOf(letter), ink, part, top, bottom);
    }

    void DrawRim(const TextLetter& letter) {
        const Font& font = FaceOf(letter);
        // What the outline needs beyond the rim already drawn on the sheet. At 40 pixels an
        // outline of 0.08 leaves 1.2, so eight copies go round in a circle; 0.06 leaves 0.4, and a
        // single copy will do. A thinner outline still gets the full rim.
        const float part = m_pixels / font.size, more = (m_label.m_outline - RimPart) * m_pixels;
        Colour colour = m_manner.isDisabled ? Hex(0x1A1030, 0.85f) : m_label.m_outlineColour; // no red on a grey button
        colour.a *= m_label.m_colour.a;
        const Vec2 corner = CornerOf(letter) + Vec2(0, m_pixels * 0.02f); // heavier below
        const int copies = more > 0.7f ? 8 : 1;
        for (int i = 0; i < copies; ++i) {
            const float angle = FullTurn * static_cast<float>(i) / 8;
            const Vec2 aside = copies > 1 ? more * Vec2(std::cos(angle), std::sin(angle)) : Vec2(0);
            Put(corner + aside, font.Find(letter.code).rim, part, colour, colour);
        }
    }

    void DrawCaret() {
        // The alignments count 0, 1, 2, which gives 0, 0.5 and 1 of the free room.
        const Vec2 middle = Vec2(static_cast<float>(m_label.m_align), static_cast<float>(m_label.m_upright)) * 0.5f;
        Vec2 at = (m_manner.size - Vec2(0, m_block.letterSize)) * middle; // of an empty text
        if (!m_block.letters.empty()) at = m_block.letters.back().at + Vec2(m_block.letters.back().width, 0);
        const float x = std::round(at.x * m_manner.scale) + 2, y = at.y * m_manner.scale, wide = 2.5f * m_manner.scale;
        const Vec2 bar[] = {{x, y}, {x + wide, y}, {x + wide, y + m_pixels}, {x, y + m_pixels}};
        m_pen.Polygon(bar, m_label.m_colour);
    }

    const Label& m_label;
    const Manner& m_manner;
    Pen m_pen;
    // The order of these members matters: the block gives the letter size, from which come the
    // pixels, by which the faces are found.
    TextBlock m_block;
    float m_pixels;
    const Font* m_faces[2];      // plain and bold
    float m_top = 0, m_base = 0; // of capitals in the plain one
};

} // namespace

void Label::OnCreate() {
    if (!m_term.empty()) Translate();
    // Also without a term, since SetTerm may bring one later.
    Localisation::Get().m_onChanged.Add(this, &Label::Translate);
}

void Label::Translate() {
    if (!m_term.empty()) m_text = Localisation::Get().Translate(m_term);
}

void Label::SetText(const std::string& text) {
    // Otherwise the next change of language would overwrite the text.
    m_term.clear();
    m_text = text;
}

void Label::SetTerm(const std::string& term) {
    // An empty term leaves the text as it is and ends its translation.
    m_term = term;
    Translate();
}

// Uses the present size of the Rect, so a width that the text shall wrap at must be set before.
// Without a Rect it counts as 0.
Vec2 Label::Measure() const {
    const Rect* rect = GetObject().Get<Rect>();
    return SetType(*this, rect ? rect->GetSize() : Vec2(0), true).size;
}

std::string Label::FindLink(Vec2 canvasPoint) const {
    const Rect* rect = GetObject().Get<Rect>();
    if (!rect) return {};
    const Placing placing = rect->GetPlacing();
    const Box box = placing.LocalBox();
    // From y up to y down, counted from the upper left corner as the letters are: in a box from
    // (-50, -20) to (50, 20) the point (-30, 10) becomes (20, 10).
    const Vec2 local = placing.ToLocal(canvasPoint), point{local.x - box.low.x, box.high.y - local.y};
    const TextBlock block = SetType(*this, placing.size);
    // The first letter hit decides; if its span has no link, the result is empty, just as for a
    // miss.
    for (const TextLetter& letter : block.letters)
        if (Box{letter.at, letter.at + Vec2(letter.width, block.letterSize)}.Contains(point))
            return block.spans[letter.span].link;
    return {};
}

void Label::Draw(const Manner& manner, FlatMesh& mesh) const { TextDrawer(*this, manner, mesh).Draw(); }

} // namespace engine
