#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/assets/Record.h"
#include "engine/core/Math.h"

enum class TutorialSection;

enum class TutorialType { Click, Move, Dialogue, Dialogue_Click, LimitRaycastPenetrate, Click_Penetrate };
enum class TutorialUIType { Mandatory, NoMandatory };  // whether the rest of the screen is blocked
// What one of the four elements of a step (click, indicating, move, dialogue) shows: nothing, one of its variants (the
// child nodes in its template), or another template.
enum class StructureType { UsingOnUINoChild, UsingOnUI, LoadPreset };

// The texts, picture and buttons of a tutorial dialogue that a step can set.
enum class TutorialMark {
    None,
    Dialogue_Schedule_Text,
    Dialogue_Title_Text,
    Dialogue_Msg_Text,
    Dialogue_Icon_Image,
    Dialogue_LeftButton,
    Dialogue_RightButton,
    Dialogue_EndButton,
    DoubleText,
};

// What a step shows in the part that `mark`, a TutorialMark, names.
struct RefreshUIData {
    int32_t type = 0;  // 0 for a picture, 1 for a text
    int32_t mark = 0;
    int32_t display = 1;
    std::string resourcePath;  // id of a text to show instead of the one in the step's table row
};

// Position and content of one of the four elements of a step. Points are written as texts, "x,y".
struct TransFormMessage {
    std::string anchoredPosition = "0,0", sizeDelta = "0,0";
    std::string min = "0,0", max = "0,0";  // its anchors, in parts of the screen
    std::string scale = "0,0", rotation = "0,0";
    int32_t structureType = 0;
    int32_t index = 0;  // of the variant; for a hole its shape: 0 a rectangle, 1 a circle
    std::vector<RefreshUIData> dataList;
    std::string presetName;
};

// The layout of one step.
struct TutorialUIData {
    int32_t tutorialType = 0, tutorialId = 0, intervalId = 0, tutorialUiType = 0;
    float startWaitTime = 0;  // seconds until the step appears
    float endTimeOver = 0;    // seconds until the next step follows by itself; 0 for never
    std::vector<std::string> movePostion;
    float moveTime = 0.5f;
    TransFormMessage indicating, click, move, dialogue;
};

RECORD(RefreshUIData, type, mark, display, resourcePath)
RECORD(TransFormMessage, anchoredPosition, sizeDelta, min, max, scale, rotation, structureType, index, dataList,
       presetName)
RECORD(TutorialUIData, tutorialType, tutorialId, intervalId, tutorialUiType, startWaitTime, endTimeOver, movePostion,
       moveTime, indicating, click, move, dialogue)

// Converts points and areas to and from texts such as "10,-20", as layouts contain them. Missing numbers are 0, further
// ones are ignored.
class ConversionType {
public:
    using Vector4 = std::array<float, 4>;

    static engine::Vec2 StrToVector2(const std::string& text);
    static engine::Vec3 StrToVector3(const std::string& text);
    static Vector4 StringToVector4(const std::string& text);
    static engine::Rect StrToRect(const std::string& text);  // "x,y,width,height"
    static std::string Vector2ToStr(engine::Vec2 value);
    static std::string Vector3ToStr(engine::Vec3 value);
    static std::string Vector4ToString(const Vector4& value);
    static std::string RectToStr(const engine::Rect& value);
};
