/*
 * Runs operations by name on an object's components, with arguments that travel as text or as an
 * object. Both ways in search the table of each component's kind: one stops at the first match and
 * returns its answer, the other runs every match and drops the answers. A stored listener takes
 * the first way.
 */
#include "engine/objects/operations.h"

#include "base/json.h"
#include "base/log.h"

#include <algorithm>

namespace pelagor {

// Judged by looks alone: "3" is a number, "true" a Bool, "Next" a text.
static Json::Kind kindOfText(const std::string& text) {
    if (text == "true" || text == "false") return Json::Kind::Bool;
    return parseNumber<double>(text) ? Json::Kind::Number : Json::Kind::Text;
}

void Given::read(const Type& type, void* value) const {
    // Empty text leaves the value as the caller initialised it.
    if (!text.empty()) readJson(Json{kindOfText(text), {}, text, {}}, type, value);
}

static const NamedOperation* find(const Component& component, std::string_view name) {
    auto* all = component.kind().operations;
    if (!all) return nullptr;
    auto found = std::ranges::find(*all, name, &NamedOperation::name);
    return found == all->end() ? nullptr : &*found;
}

std::optional<Given> call(Object* target, std::string_view operation, std::span<const Given> given) {
    if (!target) return {};
    std::string what = target->name() + ": " + std::string(operation);

    for (auto& component : target->components()) {
        auto* found = find(*component, operation);
        if (!found) continue;
        std::optional<Given> answer;
        // After a failure the answer stays empty; a void operation still yields a blank Given.
        guarded(what.c_str(), [&] { answer = found->run(*component, given); });
        return answer;
    }

    logError(what + ": no component here has this operation");
    return {};
}

void send(Object* target, std::string_view operation) {
    if (!target) return;
    std::vector<Ref<Component>> all;
    for (auto& component : target->components()) all.push_back(component.get());

    for (auto& component : all) {  // one may end another
        auto* found = component ? find(*component, operation) : nullptr;
        if (found) found->run(*component, {});
    }
}

const Fields StoredCall::fields{FIELDS(StoredCall, target, call, value, object)};

void StoredCall::operator()(std::span<const Given> own) const {
    Given stored{value.value_or(""), object};
    // One argument replaces all of the event's, so a second parameter gets zero, false or none.
    if (value || object) own = {&stored, 1};
    pelagor::call(target, call, own);
}

}  // namespace pelagor
