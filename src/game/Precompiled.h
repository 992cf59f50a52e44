#pragma once

// The headers of engine, framework and ui, parsed once for the game and its tests. None of game/ belongs here: they
// change too often.

#include "engine/canvas/Layout.h"
#include "engine/canvas/Scrolling.h"
#include "engine/draw/Painter.h"
#include "framework/Precompiled.h"
#include "framework/app/GameApp.h"
#include "framework/data/DataSetting.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/save/DB.h"
#include "framework/states/StateUI.h"
#include "framework/time/Timer.h"
#include "framework/wiring/Hub.h"
#include "framework/wiring/MessageCenter.h"
#include "ui/animation/AgileManager.h"
#include "ui/effects/EffectManager.h"
#include "ui/windows/UIBase.h"
#include "ui/windows/UIWindow.h"
