/*
 * Turns a label's tagged text into letters with places. TagReader splits the text into letters and
 * spans, Setter measures and wraps them at a given size, and AlignLines moves the lines within the
 * room. SetType ties these together and searches for a smaller size if the text does not fit.
 * Letters name their span by index, so both lists travel together in the block.
 */
#include "Typesetting.h"

#include "Fonts.h"

#include <algorithm>

namespace engine {

namespace {

constexpr float LineHeight = 1.12f;  // of wrapped sentences, parts of the letters' size
constexpr float SmallestPart = 0.5f; // to which a text may shrink

struct Tagged {
    std::vector<TextLetter> letters;
    // Begins with one plain span, so that letters before the first tag have one too.
    std::vector<TextSpan> spans{TextSpan{}};
};

// Serves a single text, since Read moves its result out.
class TagReader {
public:
    Tagged Read(std::string_view text) {
        for (std::size_t at = 0; at < text.size();) {
            // A refused tag leaves `at` alone, and its "<" is then read as a plain letter.
            if (text[at] == '<' && ReadTag(text, at)) continue;
            const std::uint16_t code = ReadLetter(text, at);
            if (code != '\r')
                m_result.letters.push_back(
                    {.code = code, .span = static_cast<std::uint16_t>(m_result.spans.size() - 1)});
        }
        return std::move(m_result);
    }

private:
    // Anything that is no known tag stays in the text.
    bool ReadTag(std::string_view text, std::size_t& at) {
        const std::size_t end = text.find('>', at);
        if (end == text.npos) return false;
        const std::string_view tag = text.substr(at + 1, end - at - 1);
        // Without "=" the whole tag is the name and the value is empty. The limits keep substr
        // from starting beyond the end, which would throw.
        const std::size_t equals = std::min(tag.find('='), tag.size());
        const std::string_view name = tag.substr(0, equals);
        std::string_view value = tag.substr(std::min(equals + 1, tag.size()));
        if (value.size() > 1 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
        // Starts as a copy of the current span, so nested tags add up: a colour inside bold text
        // stays bold.
        TextSpan span = m_result.spans.back();
        // A colour that is not found falls through to the refusal, and its tag stays visible.
        if (name == "b") span.isBold = true;
        else if (name == "color" && FindColour(value, span.colour)) span.hasColour = true;
        else if (name == "link") span.link = value;
        else if (name != "/b" && name != "/color" && name != "/link") return false;
        at = end + 1;
        if (name.front() == '/') {
            if (m_open.empty()) return true; // closes nothing
            // A closing tag ends the latest open one, whatever its name: after
            // "<b><color=red>x</b>" the text is bold without the colour.
            span = m_open.back();
            m_open.pop_back();
        } else {
            m_open.push_back(m_result.spans.back());
        }
        m_result.spans.push_back(span);
        return true;
    }

    Tagged m_result;
    std::vector<TextSpan> m_open;
};

class Setter {
public:
    // Keeps a reference to the text, which must outlive it. The two fonts serve every size,
    // because WidthOf scales their advances.
    Setter(const Label& label, const Tagged& text)
        : m_text(text), m_fonts{&Fonts::Find(label.m_face, 1000), &Fonts::Find(BoldOf(label.m_face), 1000)} {}

    // Works on a copy of the letters, so several sizes can be tried. A width of 0 means no
    // wrapping.
    TextBlock Set(float size, float width) const {
        TextBlock block{m_text.letters, m_text.spans, {0, 0}, size};
        const float height = size * LineHeight;
        std::size_t start = 0;
        float x = 0, y = 0;
        constexpr std::size_t None = static_cast<std::size_t>(-1);
        std::size_t space = None; // the last place where the line may break
        // Leaves x to the caller, because letters may be carried over to the new line.
        const auto endLine = [&](std::size_t end, std::size_t next) {
            block.size.x = std::max(block.size.x, EndLine(block, start, end));
            y += height;
            start = next;
            space = None;
        };
        for (std::size_t i = 0; i < block.letters.size(); ++i) {
            TextLetter& letter = block.letters[i];
            letter.width = WidthOf(letter, size);
            if (letter.code == '\n') {
                // Line breaks get a place too, since AlignLines tells lines apart by the height of
                // their letters.
                letter.at = {x, y};
                endLine(i, i + 1);
                x = 0;
                continue;
            }
            if (IsBreak(i)) space = i;
            // Spaces may hang over the edge, and a line keeps at least one letter even if that is
            // wider than the room.
            if (width > 0 && x + letter.width > width && i > start && letter.code != ' ') {
                const std::size_t next = space != None ? space + 1 : i; // a word too long for the line is cut
                endLine(space != None ? space : i, next);
                x = 0;
                // Letters after the break move down with it. With a width of 80 and letters 10
                // wide, "hello world" overflows at "r": "wo" moves to 0 and 10, and "r" follows at
                // 20.
                for (std::size_t k = next; k < i; ++k) {
                    block.letters[k].at = {x, y};
                    x += block.letters[k].width;
                }
            }
            letter.at = {x, y};
            x += letter.width;
        }
        endLine(block.letters.size(), block.letters.size());
        // y has gone one line too far, and the last line counts only the letters' size. Two lines
        // of size 10 give 22.4 - 11.2 + 10 = 21.2.
        block.size.y = y - height + size;
        return block;
    }

    // The narrowest room in which no word is cut. A space where no break is allowed counts as part
    // of the word.
    float LongestWord(float size) const {
        float longest = 0, width = 0;
        for (std::size_t i = 0; i < m_text.letters.size(); ++i) {
            const TextLetter& letter = m_text.letters[i];
            width = letter.code == '\n' || IsBreak(i) ? 0 : width + WidthOf(letter, size);
            longest = std::max(longest, width);
        }
        return longest;
    }

private:
    // French sets a space before its marks and inside its quotes: no line begins with "!".
    bool IsBreak(std::size_t at) const {
        constexpr std::u16string_view Marks = u"!?:;%\u00BB";
        const auto& letters = m_text.letters;
        if (letters[at].code != ' ') return false;
        const bool opens = at > 0 && letters[at - 1].code == u'\u00AB';
        return !opens && (at + 1 == letters.size() || Marks.find(letters[at + 1].code) == Marks.npos);
    }

    float WidthOf(const TextLetter& letter, float size) const {
        const Font& font = *m_fonts[m_text.spans[letter.span].isBold ? 1 : 0];
        return font.Find(letter.code).advance * size / font.size;
    }

    // Its width without the spaces at its end.
    static float EndLine(const TextBlock& block, std::size_t start, std::size_t end) {
        while (end > start && block.letters[end - 1].code == ' ') --end;
        return end > start ? block.letters[end - 1].at.x + block.letters[end - 1].width : 0;
    }

    const Tagged& m_text;
    const Font* m_fonts[2]; // plain and bold
};

// Moves each line, and all of them, to where the label wants them in its room.
void AlignLines(TextBlock& block, const Label& label, Vec2 room) {
    // A factor of 0 leaves the block at the top, 1 moves it by half of the spare height and 2 by
    // all of it.
    const float down = (room.y - block.size.y) * static_cast<float>(label.m_upright) * 0.5f;
    for (std::size_t start = 0; start < block.letters.size();) {
        std::size_t end = start, last = start;
        // Comparing floats for equality works here, because Set gives all letters of a line the
        // very same y.
        for (; end < block.letters.size() && block.letters[end].at.y == block.letters[start].at.y; ++end)
            if (block.letters[end].code != ' ') last = end;
        const float width = block.letters[last].at.x + block.letters[last].width;
        const float right = (room.x - width) * static_cast<float>(label.m_align) * 0.5f;
        for (; start < end; ++start) block.letters[start].at += Vec2(right, down);
    }
}

} // namespace

// Decodes one UTF-8 letter and moves `at` past it. Malformed input and letters beyond 16 bits
// become "?", and `at` moves by at least one byte, so loops over a text end.
std::uint16_t ReadLetter(std::string_view text, std::size_t& at) {
    // Zero past the end is no continuation byte, so a letter cut off there becomes "?".
    const auto byte = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
    const unsigned first = byte(at);
    const int more = first < 0x80 ? 0 : first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : -1;
    ++at;
    if (more < 0) return '?';
    // Keeps the payload bits of the first byte. For E2 82 AC the mask is 0x0F, and the code grows
    // from 0x2 over 0x82 to 0x20AC.
    unsigned code = more == 0 ? first : first & (0x3F >> more);
    for (int i = 0; i < more; ++i, ++at) {
        // Leaves `at` on the byte that does not belong, so the next call can read it as a letter
        // of its own.
        if ((byte(at) & 0xC0) != 0x80) return '?';
        code = code << 6 | (byte(at) & 0x3F);
    }
    return code > 0xFFFF ? '?' : static_cast<std::uint16_t>(code);
}

TextBlock SetType(const Label& label, Vec2 room, bool isFree) {
    const Tagged text = TagReader().Read(label.m_text);
    const Setter setter(label, text);
    const float width = label.m_wraps ? room.x : 0;
    TextBlock block = setter.Set(label.m_size, width);
    if (isFree) return block;
    // Wrapped text is judged by its longest word, since Set would cut that word and still stay
    // within the width. A room lower than one line counts as one line, so its height alone does
    // not shrink a single line.
    const auto fits = [&](const TextBlock& tried) {
        const bool isWideEnough =
            label.m_wraps ? setter.LongestWord(tried.letterSize) <= room.x : tried.size.x <= room.x;
        return isWideEnough && tried.size.y <= std::max(room.y, label.m_size) + 0.5f;
    };
    if (label.m_shrinks && room.x > 0 && !fits(block)) {
        float low = SmallestPart, high = 1;
        // Six halvings narrow the range from 0.5 to 1 down to less than 0.01.
        for (int i = 0; i < 6; ++i) {
            const float middle = (low + high) / 2;
            (fits(setter.Set(label.m_size * middle, width)) ? low : high) = middle;
        }
        // `low` is the largest part that was found to fit, or the smallest allowed if none did;
        // the text may then still stick out.
        block = setter.Set(label.m_size * low, width);
    }
    AlignLines(block, label, room);
    return block;
}

} // namespace engine
