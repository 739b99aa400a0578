#pragma once

namespace engine {

// Lets all voices play on the sound device of the machine. If there is none, the log says so and the game goes on in
// silence.
void OpenSound();
void CloseSound();

// While this is on, nothing is heard, but everything plays on.
void SilenceSound(bool on);

}  // namespace engine
