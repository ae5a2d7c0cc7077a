#pragma once
// Binds controls to a component's fields with the same names: a toggle to a bool, a text field to a number, and a
// button to an enum, which it steps through. Fields without a control are skipped.
#include "engine/core/Names.h"
#include "engine/core/Template.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"

#include <algorithm>

class SwitchBoard {
public:
    template <class T>
    static void Bind(engine::Object& controls, T& component) {
        SwitchBoard board(controls, component);
        T::VisitFields(board, component);
    }

    // Which of several toggles is on; the first when none is.
    static std::size_t GetChosen(const std::vector<engine::Ref<engine::Toggle>>& toggles) {
        const auto found = std::ranges::find_if(toggles, [](const auto& toggle) { return toggle->m_isOn; });
        return found == toggles.end() ? 0 : static_cast<std::size_t>(found - toggles.begin());
    }

    void operator()(const char* name, bool& field) const {
        auto* toggle = FindControl<engine::Toggle>(name);
        if (!toggle) return;
        toggle->SetQuietly(field);
        toggle->m_onChange.Set(&m_owner, [&field](bool isOn) { field = isOn; });
    }
    void operator()(const char* name, int& field) const { BindNumber(name, field); }
    void operator()(const char* name, float& field) const { BindNumber(name, field); }
    template <engine::NamedEnum E>
    void operator()(const char* name, E& field) const {
        auto* button = FindControl<engine::Button>(name);
        if (!button) return;
        engine::Label& label = engine::FindNamed<engine::Label>(button->GetObject(), "Value");
        label.SetText(engine::ToName(field));
        button->m_onClick.Set(&m_owner, [&field, &label] {
            field = static_cast<E>((static_cast<int>(field) + 1) % static_cast<int>(engine::NamesOf<E>().size()));
            label.SetText(engine::ToName(field));
        });
    }

private:
    SwitchBoard(engine::Object& controls, const engine::Living& owner) : m_controls(controls), m_owner(owner) {}

    template <class T>
    T* FindControl(const char* name) const {
        engine::Object* found = m_controls.Find(name);
        return found ? found->GetInChildren<T>() : nullptr;
    }
    template <class Number>
    void BindNumber(const char* name, Number& field) const {
        auto* input = FindControl<engine::TextInput>(name);
        if (!input) return;
        input->Set(engine::ToText(static_cast<float>(field)));
        input->m_onChange.Set(&m_owner, [&field](const std::string& text) {
            field = static_cast<Number>(engine::ParseFloat(text, static_cast<float>(field)));
        });
    }

    engine::Object& m_controls;
    const engine::Living& m_owner;
};
