#pragma once
#include <cstring>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Owner.h"

namespace engine {

// What Event::Add returns: names one handler, so that it can be removed again.
struct EventToken {
    uint64_t id = 0;
};

template <class M>
concept Callee = std::is_member_function_pointer_v<M> || std::is_function_v<std::remove_pointer_t<M>>;

// An ordered list of handlers. Raise calls them immediately, in the order in which they were added. A handler that is
// added during Raise is first called by the next one. A handler that is removed during Raise is still called, unless
// its owner's life has ended (see Owner). A handler's exception passes to the caller of Raise, and the handlers behind
// it are not called.
template <class Result, class... Args>
class EventBase {
public:
    using Function = std::function<Result(Args...)>;

    EventToken Add(const Owner* owner, Function handler) { return Insert(Life(owner), {}, std::move(handler)); }

    // Adds a handler without an owner: it stays until it is removed.
    EventToken Add(Function handler) { return Insert({}, {}, std::move(handler)); }

    // Adds a method of the owner, or a static function that is called only while the owner's life lasts. Such a handler
    // can be removed by naming the same owner and function again.
    template <class C, Callee M>
    EventToken Add(C* owner, M method)
    {
        Function call;
        if constexpr (std::is_member_function_pointer_v<M>) {
            call = [owner, method](Args... args) -> Result { return (owner->*method)(std::forward<Args>(args)...); };
        } else {
            call = method;
        }
        return Insert(Life(owner), Identity(method), std::move(call));
    }

    template <Callee M>
    EventToken Add(M function)
    {
        return Add(nobody, function);
    }

    // Adds the handler at the end of the list. If it is in the list already, it is removed there first.
    template <class C, Callee M>
    EventToken AddOnce(C* owner, M method)
    {
        Remove(owner, method);
        return Add(owner, method);
    }
    template <Callee M>
    EventToken AddOnce(M function)
    {
        return AddOnce(nobody, function);
    }

    template <class C, Callee M>
    void Remove(C* owner, M method)
    {
        RemoveIf([life = Life(owner), wanted = Identity(method)](const Handler& h) {
            return h.life == life && h.method == wanted;
        });
    }
    template <Callee M>
    void Remove(M function)
    {
        Remove(nobody, function);
    }

    void Remove(EventToken token)
    {
        RemoveIf([token](const Handler& h) { return h.id == token.id; });
    }

    // Makes this the only handler.
    EventToken Set(const Owner* owner, Function handler)
    {
        Clear();
        return Add(owner, std::move(handler));
    }

    void Clear() { handlers.reset(); }

    bool Empty() const
    {
        if (handlers) {
            for (const Handler& h : *handlers) {
                if (h.life.Lasts()) return false;
            }
        }
        return true;
    }

protected:
    static constexpr const Owner* nobody = nullptr;

    // A method pointer's bytes, which tell two methods of one class apart.
    struct MethodBytes {
        unsigned char bytes[2 * sizeof(void*)] = {};
        bool operator==(const MethodBytes&) const = default;
    };
    struct Handler {
        Life life;
        uint64_t id = 0;
        MethodBytes method;
        Function call;
    };
    using List = std::vector<Handler>;

    template <class M>
    static MethodBytes Identity(M method)
    {
        MethodBytes identity;
        static_assert(sizeof(method) <= sizeof(identity.bytes));
        std::memcpy(identity.bytes, &method, sizeof(method));
        return identity;
    }

    EventToken Insert(Life life, MethodBytes method, Function handler)
    {
        Handler added{life, ++lastId, method, std::move(handler)};
        if (!handlers) handlers = std::make_shared<List>();
        if (handlers.use_count() == 1) {
            std::erase_if(*handlers, [](const Handler& h) { return !h.life.Lasts(); });
            handlers->push_back(std::move(added));
        } else {
            auto next = Copy([](const Handler& h) { return h.life.Lasts(); });
            next->push_back(std::move(added));
            handlers = std::move(next);
        }
        return {lastId};
    }

    template <class F>
    void RemoveIf(F unwanted)
    {
        if (!handlers) return;
        if (handlers.use_count() == 1) {
            std::erase_if(*handlers, unwanted);
        } else {
            handlers = Copy([&](const Handler& h) { return !unwanted(h); });
        }
    }

    template <class F>
    std::shared_ptr<List> Copy(F wanted) const
    {
        auto copy = std::make_shared<List>();
        for (const Handler& h : *handlers) {
            if (wanted(h)) copy->push_back(h);
        }
        return copy;
    }

    // Shared with each Raise that is running. Insert and RemoveIf then replace the list instead of changing it.
    std::shared_ptr<List> handlers;
    uint64_t lastId = 0;
};

template <class... Args>
class Event : public EventBase<void, Args...> {
public:
    void Raise(Args... args) const
    {
        auto list = this->handlers;
        if (!list) return;
        for (const auto& h : *list) {
            if (h.life.Lasts()) h.call(args...);
        }
    }

    // Logs the exceptions of handlers, and also calls the handlers behind them. For events in the middle of a change
    // that has to be finished.
    void RaiseToAll(Args... args) const
    {
        auto list = this->handlers;
        if (!list) return;
        for (const auto& h : *list) {
            if (!h.life.Lasts()) continue;
            try {  // without Guard, at which printed call stacks end: they have to show who raised the event
                h.call(args...);
            } catch (...) {
                Log::Exception("an event's handler");
            }
        }
    }
};

// An event whose handlers return a value: Event<int(std::string)>. Raise returns the value of the last handler, or
// nullopt without handlers.
template <class Result, class... Args>
class Event<Result(Args...)> : public EventBase<Result, Args...> {
public:
    std::optional<Result> Raise(Args... args) const
    {
        std::optional<Result> answer;
        auto list = this->handlers;
        if (!list) return answer;
        for (const auto& h : *list) {
            if (h.life.Lasts()) answer = h.call(args...);
        }
        return answer;
    }
};

// An event of a manager or model, which ends with the game. The class declares it, and that is all:
//     static inline engine::GameEvent<int32_t> Event_LevelChanged;
//     PlayerData::Event_LevelChanged().Add(this, &MainUICtrl::ShowLevel);
template <class... Args>
using GameEvent = PerGame<Event<Args...>>;

}  // namespace engine
