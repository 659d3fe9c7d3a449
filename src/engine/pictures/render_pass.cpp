/*
 * Reckons out one camera's picture of solid things as plain numbers and draws it from them with
 * OpenGL. The constructor makes a short-lived Copy of each solid whose mesh has triangles, marks
 * what the camera sees, fits a picture of the shadows around the bulk of the scene, and writes the
 * sorted copies into one table with a group per mesh. draw() hands the table and the uniforms to
 * the card and goes through the groups up to three times: for shadows, surfaces and outlines. The
 * copies are gone by then, so what drawing needs has to be in the members, which are also what the
 * comparison looks at.
 */
#include "engine/pictures/render_pass.h"

#include "engine/pictures/material.h"
#include "engine/pictures/meshes.h"
#include "engine/pictures/quality.h"
#include "engine/pictures/solid_tools.h"

#include <algorithm>
#include <cmath>
#include <tuple>
#include <unordered_map>

namespace pelagor {

// How far a box of that size reaches from its middle in a direction.
static float reachOf(Vec3 half, Vec3 way) {
    return std::abs(way.x) * half.x + std::abs(way.y) * half.y + std::abs(way.z) * half.z;
}

struct RenderPass::Copy {
    const Solid* solid;
    Vec3 x, y, z;       // its own axes in the world
    Vec3 middle, half;  // of the box around it
    Color outline{0, 0, 0, 0};
    int mesh = 0;       // its number in this picture
    bool seen = false, isFigure = false;

    explicit Copy(const Solid& s) : solid(&s) {
        auto& [position, rotation, scale, size, pivot, element] = s.transform;
        x = rotation * Vec3(scale.x, 0, 0);
        y = rotation * Vec3(0, scale.y, 0);
        z = rotation * Vec3(0, 0, scale.z);

        Vec3 own = s.mesh->bounds.center(), reach = s.mesh->bounds.size() / 2;
        // Half the size of a turned box along a world axis is the sum of what its three own axes
        // add to it. Half sizes of 2, 1, 1 turned by 90 degrees about y become 1, 1, 2.
        auto along = [&](float Vec3::*axis) {
            return std::abs(x.*axis) * reach.x + std::abs(y.*axis) * reach.y + std::abs(z.*axis) * reach.z;
        };
        middle = position + x * own.x + y * own.y + z * own.z;
        half = {along(&Vec3::x), along(&Vec3::y), along(&Vec3::z)};

        if (!s.materials->empty()) outline = s.materials->front()->get<Color>("_OutlineColor", {0, 0, 0, 0});
        // Settled from the material before the pass recolours or clears the outline, so a figure
        // still counts as one when the quality allows no outlines.
        isFigure = outline.a > 0;
    }

    float reach(Vec3 way) const { return reachOf(half, way); }
    bool isOutlined() const { return seen && outline.a > 0; }
};

// Where most things stand. What is far off, such as clouds, goes without shadows, so that the rest has finer ones.
static Bounds shadowed(const std::vector<RenderPass::Copy>& copies) {
    Bounds all;
    Vec3 sum, squares;
    float count = 0;
    for (auto& copy : copies) {
        if (copy.half.y <= 0.02f * copy.half.x) continue;  // the ground throws none

        all.add(copy.middle - copy.half);
        all.add(copy.middle + copy.half);
        float weight = float(copy.solid->mesh->triangles.size());
        sum += copy.middle * weight;
        // A box has a variance of half * half / 3 about its middle, so wide things widen the
        // spread. For a single box the reach is 2.4 * half / 1.73, about 1.39 * half, which the
        // limits below cut back to the box itself.
        squares += (copy.middle * copy.middle + copy.half * copy.half / 3) * weight;
        count += weight;
    }
    if (count == 0) return all;

    Vec3 mean = sum / count, spread = squares / count - mean * mean;
    Vec3 reach = Vec3(std::sqrt(spread.x), std::sqrt(spread.y), std::sqrt(spread.z)) * 2.4f;
    Vec3 low = mean - reach, high = mean + reach;
    return {{std::max(all.low.x, low.x), std::max(all.low.y, low.y), std::max(all.low.z, low.z)},
            {std::min(all.high.x, high.x), std::min(all.high.y, high.y), std::min(all.high.z, high.z)}};
}

RenderPass::RenderPass(std::span<const Solid> solids, const Sight& sight, const Lighting& lighting)
    : part_(sight.part) {
    std::vector<Copy> copies;
    for (auto& solid : solids)
        if (!solid.mesh->triangles.empty()) copies.emplace_back(solid);

    // Has to happen before list(), which sorts and counts by the outline. The alpha stays the
    // material's, so the colour from the quality gives no line to what had none.
    for (auto& copy : copies) {
        if (quality.outlineColor) copy.outline = quality.outlineColor->with(copy.outline.a);
        if (!quality.has("Outline")) copy.outline.a = 0;
    }

    // The marks that see() sets decide the order and the counts in list(). Copies out of sight are
    // kept, as their shadows may fall into the picture.
    see(copies, sight);
    shine(lighting);
    if (lighting.shade > 0 && !copies.empty()) castShadows(copies, lighting.light.sun);
    list(copies, lighting.figures);
}

// Whether a part of the copy lies within all four edges of the picture.
static bool isInPicture(const RenderPass::Copy& copy, const RenderPass::Uniforms& uniforms) {
    auto& whole = uniforms.view[3];
    for (int direction : {0, 1})
        for (float side : {-1.0f, 1.0f}) {
            auto& across = uniforms.view[direction];
            // A point is within an edge when w + side * x is above zero. This takes the point of
            // the box that lies farthest inward, so a box is dropped when it is wholly beyond one
            // edge, while one off a corner may still pass.
            Vec3 way{whole.x + side * across.x, whole.y + side * across.y, whole.z + side * across.z};
            float within = dot(way, copy.middle) + whole.w + side * across.w + copy.reach(way);
            if (!(within > 0)) return false;
        }
    return true;
}

// Marks the copies that the picture shows, and says how near the nearest of them is.
static float markSeen(std::vector<RenderPass::Copy>& copies, const Sight& sight,
                      const RenderPass::Uniforms& uniforms) {
    auto& view = sight.view;
    float nearest = INFINITY;
    for (auto& copy : copies) {
        float far = dot(copy.middle - view.eye, view.forward), deep = copy.reach(view.forward);
        copy.seen = far + deep > sight.nearest && isInPicture(copy, uniforms);
        if (copy.seen) nearest = std::min(nearest, far - deep);
    }
    return nearest;
}

void RenderPass::see(std::vector<Copy>& copies, const Sight& sight) {
    auto& view = sight.view;
    Vec2 size = sight.size;
    uniforms_.size = {size.x, size.y, 0, 0};
    uniforms_.eye = view.eye;
    uniforms_.forward = view.forward;
    uniforms_.amounts.w = quality.outlineWidth * std::min(size.x, size.y) / 720;

    Vec2 zoom{2 * view.zoom / size.x, 2 * view.zoom / size.y};
    Vec2 aside{2 * view.middle.x / size.x - 1, 2 * view.middle.y / size.y - 1};
    auto row = [&](Vec3 way, float more) { return Four(way, more - dot(view.eye, way)); };  // along a way from the eye
    if (view.perspective) {
        // The card divides by view[3], here the distance along forward. The shift to the side is
        // multiplied by that distance beforehand, so that it comes out the same near and far.
        uniforms_.view[0] = row(view.right * zoom.x + view.forward * aside.x, 0);
        uniforms_.view[1] = row(view.up * zoom.y + view.forward * aside.y, 0);
        uniforms_.view[3] = row(view.forward, 0);
    } else {
        uniforms_.view[0] = row(view.right * zoom.x, aside.x);
        uniforms_.view[1] = row(view.up * zoom.y, aside.y);
        uniforms_.view[3] = {0, 0, 0, 1};
    }

    // Uses rows 0, 1 and 3, which must be set by now. Row 2 has to wait for the answer.
    float nearest = markSeen(copies, sight, uniforms_);
    if (view.perspective) {
        // Depths are stored most precisely near `begin`; farther off, surfaces close together would flicker.
        float begin = std::max(sight.nearest, std::min(nearest / 2, 1e6f));
        // The depth becomes 1 - 2 * begin / distance, without a far limit. If the nearest copy is
        // 10 away, `begin` is 5: a distance of 5 gives -1, 10 gives 0 and 100 gives 0.9. The cap
        // of 1e6 keeps this finite when nothing is seen.
        uniforms_.view[2] = row(view.forward, -2 * begin);
    } else {
        float deep = sight.farthest - sight.nearest;
        // Grows evenly from -1 at the nearest to 1 at the farthest: between 10 and 110, a distance
        // of 60 gives 1.2 - 0.2 - 1 = 0.
        uniforms_.view[2] = row(view.forward * (2 / deep), -2 * sight.nearest / deep - 1);
    }
}

void RenderPass::shine(const Lighting& lighting) {
    auto& light = lighting.light;
    uniforms_.sun = light.sun;
    uniforms_.glow = light.glow;
    uniforms_.sky = light.sky;
    uniforms_.ground = light.ground;
    uniforms_.haze = light.haze;
    uniforms_.up = light.up;

    uniforms_.rim = lighting.rim;
    uniforms_.behind = lighting.behind;
    uniforms_.amounts.x = lighting.hazeFrom;
    uniforms_.amounts.y = 1 / (lighting.hazeTo - lighting.hazeFrom);
    uniforms_.amounts.z = lighting.shade;
}

void RenderPass::castShadows(const std::vector<Copy>& copies, Vec3 sun) {
    Vec3 across = normal(cross({0, 1, 0}, sun)), upward = cross(sun, across), away = sun * -1;
    Bounds area = shadowed(copies);
    Vec3 half = area.size() / 2;
    side_ = quality.level > 2 ? 2048 : 1024;

    // The picture of the shadows is scaled in steps and begins at a whole pixel: otherwise all edges would tremble when
    // one thing moves.
    float side = float(side_), widest = 2 * std::max({reachOf(half, across), reachOf(half, upward), 5e-4f});
    // Rounds down to a quarter step of a power of two. For 1024 pixels and 10 units, 1022 / 10 =
    // 102.2 becomes 2^6.5, about 90.5 pixels per unit, and it stays there until the width has
    // changed enough to reach the next step.
    float zoom = std::exp2(std::floor(std::log2((side - 2) / widest) * 4) / 4);
    auto row = [&](Vec3 way) {
        float begin = dot(area.center(), way) - reachOf(half, way);
        // Rounding down moves the start by less than a pixel; the two pixels left free above make
        // room for that.
        return Four(way * (zoom / side), -std::floor(begin * zoom) / side);
    };
    uniforms_.shadow[0] = row(across);
    uniforms_.shadow[1] = row(upward);

    // Depths take in every copy, also the ground and what lies outside the area, so that nothing
    // is cut off towards the sun or away from it.
    float low = INFINITY, high = -INFINITY;
    for (auto& copy : copies) {
        float far = dot(copy.middle, away), deep = copy.reach(away);
        low = std::min(low, far - deep);
        high = std::max(high, far + deep);
    }
    float slack = 1.2f / zoom;  // so much further the light reaches, or else things would shadow themselves
    float range = high - low + 2 * slack;
    uniforms_.shadow[2] = {away / range, -low / range};
    uniforms_.size.z = slack / range;
}

// Copies of one mesh stand together: first those with an outline, then others that are seen, then those that only throw
// shadows. Meshes stand in the order of the scene, since of two surfaces in one place the later one shows.
static void sortByMesh(std::vector<RenderPass::Copy>& copies) {
    std::unordered_map<const Mesh*, int> numbers;
    for (auto& copy : copies) {
        int next = int(numbers.size());
        copy.mesh = numbers.try_emplace(copy.solid->mesh, next).first->second;
    }

    // false sorts before true, so the outlined copies lead their group and the unseen ones end it.
    // drawCopies() relies on this, since it draws a number of copies from the group's start.
    auto order = [](auto& copy) { return std::tuple(copy.mesh, !copy.seen, !copy.isOutlined()); };
    std::ranges::stable_sort(copies, {}, order);
}

constexpr int rowsOfCopy = 4;  // before the tints of its materials: three that place it, and its outline's colour

void RenderPass::list(std::vector<Copy>& copies, float figures) {
    sortByMesh(copies);

    std::vector<const Mesh*> wanted;
    size_t length = 0;
    for (auto& copy : copies) {
        if (wanted.empty() || wanted.back() != copy.solid->mesh) wanted.push_back(copy.solid->mesh);
        length += rowsOfCopy + copy.solid->materials->size();
    }
    auto& meshes = onCard<Meshes>();
    meshes.hold(wanted);
    meshes_ = meshes.number();

    table_.reserve(length);
    const Mesh* last = nullptr;
    for (auto& copy : copies) {
        auto& [mesh, materials, transform] = *copy.solid;
        if (mesh != last) {
            // Copy n has its rows at first + n * step: with two materials the step is 6. It is
            // taken from the first copy, so copies of one mesh must have equally many materials.
            groups_.push_back({.order = mesh->onCard.place,
                               .length = int(mesh->triangles.size()),
                               .first = int(table_.size()),
                               .step = rowsOfCopy + int(materials->size())});
            last = mesh;
        }

        auto& group = groups_.back();
        ++group.count;
        group.seen += copy.seen;
        group.outlined += copy.isOutlined();
        addRows(copy, figures);
    }
}

void RenderPass::addRows(const Copy& copy, float figures) {
    const Vec3 &x = copy.x, &y = copy.y, &z = copy.z, &at = copy.solid->transform.position;
    table_.insert(table_.end(), {{x.x, y.x, z.x, at.x}, {x.y, y.y, z.y, at.y}, {x.z, y.z, z.z, at.z}, copy.outline});

    for (auto& material : *copy.solid->materials) {
        Color color = material->get<Color>("_BaseColor") * material->get<Color>("_EmissionColor");
        float glow = material->get<float>("_Glow");
        // With `figures` at 0.6 and a glow of 0.5 the factor is 0.8. The alpha of the row then
        // carries the glow, not an opacity.
        if (copy.isFigure) color = color * std::lerp(figures, 1.0f, glow);  // what glows is bright enough
        table_.push_back(color.with(glow));
    }
}

// ---- on the card ----

void RenderPass::prepare() { onCard<SolidTools>(); }

void RenderPass::drawCopies(const CopyProgram& program, int Group::*count) const {
    program.use();
    onCard<Meshes>().use();
    for (auto& group : groups_) {
        if (!(group.*count)) continue;

        glUniform2i(program.copies, group.first, group.step);
        auto* from = placeInBuffer(size_t(group.order) * sizeof(int));
        glDrawElementsInstanced(GL_TRIANGLES, group.length, GL_UNSIGNED_INT, from, group.*count);
    }
}

void RenderPass::beginPart(const RenderTarget& target) const {
    target.begin();
    // This clears the whole target and so must come before the scissors are set. The colour is
    // multiplied by its alpha to match the blending in draw().
    if (backdrop) {
        auto& color = backdrop->color;
        glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    }

    auto whole = [](float v) { return GLint(std::lround(v)); };
    glEnable(GL_SCISSOR_TEST);
    glScissor(whole(part_.corner.x), whole(part_.corner.y), whole(part_.size.x), whole(part_.size.y));
    glClear(GL_DEPTH_BUFFER_BIT);
}

void RenderPass::draw(const RenderTarget& target) const {
    auto& tools = onCard<SolidTools>();
    tools.read(uniforms_, table_);
    glDisable(GL_BLEND);
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW);
    // At equal depth the later surface wins, which is what the order kept by sortByMesh() counts
    // on.
    glDepthFunc(GL_LEQUAL);
    if (side_) {
        tools.beginShadows(side_);
        drawCopies(tools.shadows, &Group::count);
    }

    beginPart(target);
    if (hollow) glDisable(GL_CULL_FACE);
    drawCopies(tools.things, &Group::seen);
    glCullFace(GL_FRONT);
    drawCopies(tools.outlines, &Group::outlined);
    glCullFace(GL_BACK);

    glDisable(GL_CULL_FACE);
    glDepthMask(false);  // from here on nothing covers anything
    if (backdrop && backdrop->sky) {
        glDisable(GL_SCISSOR_TEST);
        tools.drawSky(*backdrop);
        glEnable(GL_SCISSOR_TEST);
    }

    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    tools.drawVeils(veils);
    // glClear() obeys the depth mask: if it stayed off, the next pass couldn't clear its depths.
    glDepthMask(true);
    glDisable(GL_SCISSOR_TEST);
}

}  // namespace pelagor
