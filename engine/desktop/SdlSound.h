#pragma once

namespace engine {

// Makes the machine's sound device the one that voices are heard on. Where there is none, the log says so and the game
// goes on in silence.
void OpenSound();
void CloseSound();

}  // namespace engine
