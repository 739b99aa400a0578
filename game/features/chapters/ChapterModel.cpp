#include "game/features/chapters/ChapterModel.h"

#include "engine/core/Game.h"

namespace {

struct State {
    int32_t currentChapterIndex = 0;
};
engine::PerGame<State> S;

}  // namespace

int32_t ChapterModel::CurrentChapterIndex() { return S().currentChapterIndex; }
void ChapterModel::SetCurrentChapterIndex(int32_t index) { S().currentChapterIndex = index; }
