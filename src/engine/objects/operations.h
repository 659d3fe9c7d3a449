// Operations that files call by name: an event's stored listeners, the timed calls of a clip, a flowchart's commands.
//
//     const Operations Opening::operations{{"Next", &Opening::Next}, {"Jump", &Opening::Jump}};
//
//     "btn_Next": { "with": { "Button": { "onClick": [{ "target": "Opening", "call": "Jump", "value": 3 }] } } }
#pragma once
#include "base/numbers.h"
#include "engine/objects/object_files.h"

#include <functional>
#include <optional>
#include <span>

namespace pelagor {

// What is handed over: a value as a file writes it, or an object.
struct Given {
    std::string text;
    Ref<Object> object;

    template <class T> static Given of(const T& value) {
        if constexpr (std::convertible_to<T, std::string>) return {value, {}};
        else if constexpr (std::same_as<T, bool>) return {value ? "true" : "false", {}};
        else if constexpr (std::is_enum_v<T>) return {numberText(int(value)), {}};
        else if constexpr (std::is_arithmetic_v<T>) return {numberText(value), {}};
        else if constexpr (std::same_as<T, Ref<Object>>) return {{}, value};
        else if constexpr (requires { value->object(); }) return {{}, value->object()};
        else return {};  // of no use to a file
    }
    template <class T> T as() const {
        if constexpr (std::same_as<T, std::string>) return text;
        else if constexpr (std::same_as<T, Ref<Object>>) return object;
        else if constexpr (requires(T value) { value->object(); }) return Found{object};
        else {
            T value{};
            read(typeOf<T>, &value);
            return value;
        }
    }

private:
    void read(const Type& type, void* value) const;  // throws a DataError when the text doesn't fit
};

struct NamedOperation {
    std::string_view name;
    std::function<Given(Component&, std::span<const Given>)> run;

    // Values that aren't given are zero, false or none.
    template <class R, class C, class... P> NamedOperation(std::string_view name, R (C::*operation)(P...))
        : name(name), run([operation](Component& self, std::span<const Given> given) {
              return runOn(dynamic_cast<C&>(self), operation, given);
          }) {}

private:
    template <class R, class C, class... P>
    static Given runOn(C& self, R (C::*operation)(P...), std::span<const Given> given) {
        [[maybe_unused]] auto next = [&, i = 0u]<class T>(std::type_identity<T>) mutable {
            return i < given.size() ? given[i++].as<T>() : T();
        };
        std::tuple<std::decay_t<P>...> values{next(std::type_identity<std::decay_t<P>>())...};

        auto call = [&](auto&... value) { return (self.*operation)(value...); };
        if constexpr (!std::is_void_v<R>) return Given::of(std::apply(call, values));
        else std::apply(call, values);
        return {};
    }
};

struct Operations : std::vector<NamedOperation> {
    using vector::vector;
};

// Calls the first component of the object that has the operation. None, with a line in the log, when there is no such
// one or it fails.
std::optional<Given> call(Object* target, std::string_view operation, std::span<const Given> given = {});

// Calls all components of the object that have the operation, if there are any.
void send(Object* target, std::string_view operation);

// A listener that a file binds to an event.
struct StoredCall {
    Ref<Object> target;
    std::string call;
    std::optional<std::string> value;  // handed over in place of the event's own
    Ref<Object> object;                // likewise
    static const Fields fields;

    void operator()(std::span<const Given> own) const;
};

// An event that files may listen to. Those listeners come first, go along with copies, and stay when code assigns its
// own.
template <class... A> class StoredEvent : public Event<A...> {
public:
    std::vector<StoredCall> stored;
    using Event<A...>::operator=;

    void operator()(A... args) const {
        const Given own[] = {Given::of(args)..., {}};
        for (auto& call : std::vector(stored)) call({own, sizeof...(A)});
        Event<A...>::operator()(args...);
    }
};

template <class... A> inline constexpr Type typeOf<StoredEvent<A...>>{
    .kind = Kind::List,
    .size = sizeof(StoredEvent<A...>),
    .assign = [](void* to, const void* from) {
        static_cast<StoredEvent<A...>*>(to)->stored = static_cast<const StoredEvent<A...>*>(from)->stored;
    },
    .element = &typeOf<StoredCall>,
    .clear = [](void* event) { static_cast<StoredEvent<A...>*>(event)->stored.clear(); },
    .add = [](void* event) -> void* { return &static_cast<StoredEvent<A...>*>(event)->stored.emplace_back(); },
    .elements = [](const void* event) {
        auto& calls = const_cast<StoredEvent<A...>*>(static_cast<const StoredEvent<A...>*>(event))->stored;
        return Elements{reinterpret_cast<char*>(calls.data()), calls.size()};
    }};

}  // namespace pelagor
