#pragma once
// A small interface without a window, which tests can touch.
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/interface/Layouts.h"
#include "engine/interface/Painter.h"
#include "engine/interface/Tween.h"

#include <gtest/gtest.h>

class InterfaceTest : public testing::Test {
protected:
    InterfaceTest() {
        using namespace engine;
        Canvas::Resize(1920, 1080);
        m_world.m_animate = Tween::Advance;
        m_world.m_onError = [](const std::string& error) { ADD_FAILURE() << error; };
        m_canvas = &Add<CanvasLayer>("Canvas", nullptr, {0, 0}, {0, 0}, Place::Fill).GetObject();
    }
    ~InterfaceTest() override { engine::Input::Get().ReleaseAll(), engine::Input::Get().EndFrame(); }

    // An object with a rectangle and one element; `at` from the middle of its parent unless a place is given.
    template <class T>
    T& Add(const std::string& name, engine::Object* parent, engine::Vec2 at, engine::Vec2 size,
           engine::Place place = engine::Place::Centre) {
        engine::Object& object = m_world.NewObject(name, parent);
        auto& rect = object.Add<engine::Rect>();
        rect.SetPlace(place);
        rect.m_position = at;
        rect.m_size = size;
        return object.Add<T>();
    }
    void Frame(double seconds = 0.02) {
        m_world.Frame(seconds);
        engine::LayOutInterface();
        engine::Input::Get().EndFrame();
        m_world.EndFrame();
    }
    static engine::Rect& RectOf(const engine::Component& component) {
        return *component.GetObject().Get<engine::Rect>();
    }
    static engine::Vec2 MiddleOf(const engine::Component& component) {
        return RectOf(component).GetWorldBox().Centre();
    }
    void Tap(engine::Vec2 point) {
        m_input.TouchBegan(0, point);
        m_input.TouchEnded(0, point);
        Frame();
        m_world.m_realTime += engine::DoublePress; // the next one is no second half of this one
    }

    engine::World m_world;
    engine::Object* m_canvas = nullptr;
    engine::Input& m_input = engine::Input::Get();
};
