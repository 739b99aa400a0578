#pragma once
// The engine's names that game code uses without engine::, together with their headers. All others, such as
// engine::Random, are written with engine:: or named by a using-declaration of the .cpp file, so that the reader sees
// where they belong.
#include "engine/assets/Sprite.h"
#include "engine/core/Dict.h"
#include "engine/core/Event.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Math.h"
#include "engine/core/Owner.h"
#include "engine/core/Routine.h"
#include "engine/core/Time.h"
#include "engine/motion/Property.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SpriteView.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Group.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/VeliskSlider.h"
#include "engine/ui/VeliskWrapContent.h"

using engine::Alive, engine::Event, engine::EventToken, engine::GameEvent, engine::Owner, engine::PerGame, engine::Ref;
using engine::Color, engine::Dict, engine::Format, engine::Rect, engine::Time, engine::Vec2, engine::Vec3;
using engine::NextFrame, engine::RealSeconds, engine::Routine, engine::RoutineHandle, engine::Seconds, engine::Until;

using engine::Camera, engine::Component, engine::Node, engine::Scene, engine::Templates;
using engine::Sprite, engine::Sprites, engine::SpriteView;

using engine::Button, engine::Canvas, engine::DropDown, engine::Group, engine::Image, engine::InputField, engine::Label;
using engine::ListView, engine::ScrollView, engine::Toggle, engine::VeliskSlider;

using engine::Curve, engine::Ease, engine::Loop, engine::Sequence, engine::Tween, engine::Tweens;
// The properties that a tween can change: Tweens::To(icon, Scale, 1.2f, 0.3f)
using engine::Alpha, engine::Anchored, engine::Position, engine::Rotation, engine::Scale, engine::Size, engine::Tint;
