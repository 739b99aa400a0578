#pragma once

namespace engine {

// Something of a T that can be read and written, so that tweens and tables can name it.
template <class T, class V>
struct Property {
    V (*get)(const T&);
    void (*set)(T&, const V&);
};

}  // namespace engine
