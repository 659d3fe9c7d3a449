/*
 * Turns solids, one camera's sight and its lighting into rows of numbers and groups of mesh
 * copies, then draws them with OpenGL. The Shot constructor wraps each solid that has triangles in
 * a Copy. Then see() fills the view rows and marks the copies within the picture, shine() fits the
 * shadow map around them, and list() sorts them and writes the table the shaders read. That order
 * matters, as list() sorts by what see() marked. Later, draw() uploads both sets of numbers and
 * runs its passes: shadows, things, outlines, sky, veils. The programs and buffers in Tools are
 * shared through onCard, so each draw() uploads its own numbers first and leaves the OpenGL state
 * ready for the next.
 */
#include "engine/pictures/solids.h"

#include "engine/pictures/material.h"
#include "engine/pictures/meshes.h"
#include "engine/pictures/quality.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace pelagor {

namespace {

// ---- the programs ----

const std::string look = R"(
    layout(std140) uniform Look {
        vec4 view[4], shadow[3];  // rows that lead from the world into the picture, and into the shadows
        vec4 sun, glow, sky, ground, haze, rim, behind;
        vec4 up, eye, forward;
        vec4 amounts;             // where haze begins, how fast it grows; how dark shadows are; how thick outlines are
        vec4 size;                // of the picture
    };
    )";

// Of each copy: three rows that put it into the world, its outline's colour, then its tints, with their own light as alpha.
const std::string corner = look + R"(
    layout(location = 0) in vec3 at;
    layout(location = 1) in vec3 normal;
    layout(location = 2) in int material;
    layout(location = 3) in float shade;
    uniform sampler2D table;
    uniform ivec2 copies;         // the first one's place in the table, and from one to the next
    vec4 entry(int i) {
        int n = copies.x + gl_InstanceID * copies.y + i;
        return texelFetch(table, ivec2(n & 1023, n >> 10), 0);
    }
    vec3 placed(vec4 p) { return vec3(dot(entry(0), p), dot(entry(1), p), dot(entry(2), p)); }
    vec4 seen(vec3 world) {
        vec4 p = vec4(world, 1);
        return vec4(dot(view[0], p), dot(view[1], p), dot(view[2], p), dot(view[3], p));
    }
    )";

struct SolidProgram : Program {
    using Program::Program;
    // Bases are built before members, so the program already exists when its uniform is looked up.
    GLint copies = value("copies");
};

struct Things : SolidProgram {
    Things() : SolidProgram(corner + R"(
        out vec3 place, facing;
        out float shaded;
        flat out vec4 tint;
        void main() {
            place = placed(vec4(at, 1));
            facing = placed(vec4(normal, 0));
            shaded = shade;
            tint = entry(4 + material);
            gl_Position = seen(place);
        })", look + R"(
        uniform sampler2DShadow shadows;
        in vec3 place, facing;
        in float shaded;
        flat in vec4 tint;
        out vec4 pixel;
        float missing() {         // part of the sun's light
            vec4 p = vec4(place, 1);
            vec3 at = vec3(dot(shadow[0], p), dot(shadow[1], p), dot(shadow[2], p));
            if (at != clamp(at, 0.0, 1.0)) return 0.0;
            vec2 next = 1.0 / vec2(textureSize(shadows, 0));
            float lit = 0.0;
            for (int y = -1; y <= 1; ++y) for (int x = -1; x <= 1; ++x) lit += textureLod(shadows, at + vec3(vec2(x, y) * next, 0), 0.0);
            return 1.0 - lit / 9.0;
        }
        void main() {
            vec3 normal = normalize(gl_FrontFacing ? facing : -facing), way = place - eye.xyz;
            float high = dot(normal, up.xyz) * 0.5 + 0.5, sunny = max(dot(normal, sun.xyz), 0.0);
            vec3 light = (ground.rgb * (1.0 - high) + sky.rgb * high + glow.rgb * sunny) * shaded;
            float part = glow.g * sunny * shaded / light.g * amounts.z;
            if (part > 0.01) light *= 1.0 - missing() * part * vec3(1, 0.94, 0.8);
            float edge = max(dot(normal, behind.xyz), 0.0) * (1.0 - max(dot(normal, -forward.xyz), 0.0));
            light += rim.rgb * edge * edge;
            vec3 color = tint.rgb * mix(light, vec3(1), tint.a);
            pixel = vec4(mix(color, haze.rgb, clamp((length(way) - amounts.x) * amounts.y, 0.0, 1.0)), 1);
        })") {
        // glUniform1i writes to the program in use, hence use() first. Unit 1 is where
        // ShadowMap::begin() leaves the depths; samplers that are not set, such as table, stay on
        // unit 0.
        use();
        glUniform1i(value("shadows"), 1);
    }
};

// Sunlight runs parallel, so w is 1 and the shadow rows, which give 0 to 1, are only stretched to
// -1 to 1. size.z pushes the stored depth away from the sun. The fragment shader is empty because
// only depth is kept.
struct Shade : SolidProgram {
    Shade() : SolidProgram(corner + R"(
        void main() {
            vec4 p = vec4(placed(vec4(at, 1)), 1);
            gl_Position = vec4(vec3(dot(shadow[0], p), dot(shadow[1], p), dot(shadow[2], p) + size.z) * 2.0 - 1.0, 1);
        })", "void main() {}") {}
};

// A little larger than the thing, and a little behind it: only what stands out at the sides shows.
struct Outlines : SolidProgram {
    // Each corner moves along its normal as seen in the picture, by amounts.w pixels whatever the
    // distance: 2 / size turns pixels into the -1 to 1 range, and multiplying by here.w cancels
    // the later division. The lower limit on length(way) covers normals that point straight along
    // the line of sight. The depth is taken from a point 0.35 further on, so the thing itself wins
    // wherever both cover a pixel.
    Outlines() : SolidProgram(corner + R"(
        flat out vec4 tint;
        void main() {
            vec3 world = placed(vec4(at, 1));
            vec4 here = seen(world), beside = seen(world + normalize(placed(vec4(normal, 0))) * 0.01), behind = seen(world + forward.xyz * 0.35);
            vec2 way = (beside.xy / beside.w - here.xy / here.w) * size.xy;
            here.xy += way / max(length(way), 0.0001) * amounts.w * 2.0 / size.xy * here.w;
            here.z = behind.z / behind.w * here.w;
            tint = entry(3);
            gl_Position = here;
        })", "flat in vec4 tint; out vec4 pixel; void main() { pixel = vec4(tint.rgb, 1); }") {}
};

// One triangle with corners at -1 and 3 covers the whole picture without a vertex buffer. Its
// depth is the farthest there is, so under GL_LEQUAL it fills only pixels where no thing was
// drawn. turn shifts the sheet sideways in parts of its width: 0.25 starts a quarter of the way
// in.
struct Sky : Program {
    Sky() : Program(R"(
        uniform float turn;
        out vec2 place;
        void main() {
            vec2 at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
            place = vec2(at.x + turn, 1.0 - at.y);
            gl_Position = vec4(at * 2.0 - 1.0, 1, 1);
        })", "uniform sampler2D sheet; in vec2 place; out vec4 pixel; void main() { pixel = texture(sheet, place); }") {}
    void draw(const Shot::Backdrop& backdrop) const {
        use();
        glUniform1f(turn, backdrop.turn);
        glBindTexture(GL_TEXTURE_2D, backdrop.sky->number);
        glDrawArrays(GL_TRIANGLES, 0, 3);
    }
    GLint turn = value("turn");
};

struct Veils : Program {
    Veils() : Program(look + R"(
        layout(location = 0) in vec3 at;
        layout(location = 1) in vec4 tint;
        out vec4 color;
        void main() {
            vec4 p = vec4(at, 1);
            color = vec4(tint.rgb * tint.a, tint.a);
            gl_Position = vec4(dot(view[0], p), dot(view[1], p), dot(view[2], p), dot(view[3], p));
        })", "in vec4 color; out vec4 pixel; void main() { pixel = color; }") {
        // The vertex array remembers which buffer was bound at each glVertexAttribPointer call, so
        // corners has to be bound before them.
        glBindVertexArray(array);
        glBindBuffer(GL_ARRAY_BUFFER, corners);
        for (GLuint part : {0, 1}) glEnableVertexAttribArray(part);
        glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Veil::Corner), nullptr);
        glVertexAttribPointer(1, 4, GL_FLOAT, false, sizeof(Veil::Corner), reinterpret_cast<const void*>(offsetof(Veil::Corner, color)));
    }
    void draw(const std::vector<Veil::Corner>& all) const {
        if (all.empty()) return;
        use();
        glBindVertexArray(array);
        // Binding the vertex array does not bind GL_ARRAY_BUFFER again, and glBufferData writes to
        // whatever is bound there.
        glBindBuffer(GL_ARRAY_BUFFER, corners);
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(all.size() * sizeof all[0]), all.data(), GL_STREAM_DRAW);
        glDrawArrays(GL_TRIANGLES, 0, GLsizei(all.size()));
    }
    Numbered<glGenVertexArrays, glDeleteVertexArrays> array;
    Numbered<glGenBuffers, glDeleteBuffers> corners;
};

// ---- what they read ----


// How far the sun's light comes.
struct ShadowMap {
    int side = 0;
    Numbered<glGenTextures, glDeleteTextures> depths;
    Numbered<glGenFramebuffers, glDeleteFramebuffers> target;

    void begin(int wanted) {
        glActiveTexture(GL_TEXTURE1);
        glBindTexture(GL_TEXTURE_2D, depths);
        glBindFramebuffer(GL_FRAMEBUFFER, target);
        // Storage is made anew only when the size changes. side starts at 0, so the first call
        // with a real size gets here too.
        if (std::exchange(side, wanted) != wanted) {
            glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, side, side, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, nullptr);
            for (auto way : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, way, GL_LINEAR);
            for (auto way : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, way, GL_CLAMP_TO_EDGE);
            // A sampler2DShadow needs this mode: a read then returns the result of a depth
            // comparison, not the depth.
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
            glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depths, 0);
        }
        // Back to unit 0, or the next glBindTexture would replace the depths on unit 1.
        glActiveTexture(GL_TEXTURE0);
        glViewport(0, 0, side, side);
        glClear(GL_DEPTH_BUFFER_BIT);
    }
};

struct Tools {
    Things things;
    Shade shade;
    Outlines outlines;
    Sky sky;
    Veils veils;
    ShadowMap shadows;
    Numbered<glGenTextures, glDeleteTextures> table;
    Numbered<glGenBuffers, glDeleteBuffers> look;

    // values goes up byte for byte, so its members must lie as the std140 block Look expects.
    // entries is a copy because it is padded to full rows. The width must stay 1024 to match the
    // masks in entry(): number 2500 is read at column 452 of row 2. The extra row keeps the
    // texture from having no height when there are no entries.
    template <class Look, class Entry> void set(const Look& values, std::vector<Entry> entries) const {
        glBindBufferBase(GL_UNIFORM_BUFFER, 0, look);
        glBufferData(GL_UNIFORM_BUFFER, sizeof values, &values, GL_STREAM_DRAW);
        constexpr size_t width = 1024;
        size_t rows = entries.size() / width + 1;
        entries.resize(rows * width);
        glBindTexture(GL_TEXTURE_2D, table);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, width, GLsizei(rows), 0, GL_RGBA, GL_FLOAT, entries.data());
        // Without this the default filter would expect mipmaps, and the texture would count as
        // incomplete.
        for (auto way : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, way, GL_NEAREST);
    }
};

}  // namespace

// ---- one camera's part ----

struct Shot::Copy {
    // Points into the solids handed to the constructor of Shot; copies do not outlive it.
    const Solid* solid;
    Vec3 x, y, z;       // its own axes in the world
    Vec3 middle, half;  // of the box around it
    Color outline;
    bool seen = false;

    explicit Copy(const Solid& s) : solid(&s) {
        auto& [at, turn, scale, size, pivot, element] = s.frame;
        x = turn * Vec3(scale.x, 0, 0), y = turn * Vec3(0, scale.y, 0), z = turn * Vec3(0, 0, scale.z);
        Vec3 own = s.mesh->bounds.center(), reach = s.mesh->bounds.size() / 2;
        middle = at + x * own.x + y * own.y + z * own.z;
        // The absolute parts of the three axes add up to the upright box around the turned one. A
        // box reaching 1 each way, turned by 45 degrees about y, gets 0.71 + 0.71 = 1.41 along x.
        auto along = [&](float Vec3::*axis) { return std::abs(x.*axis) * reach.x + std::abs(y.*axis) * reach.y + std::abs(z.*axis) * reach.z; };
        half = {along(&Vec3::x), along(&Vec3::y), along(&Vec3::z)};
        // Only the first material decides. One without the colour gets alpha 0, which outlined()
        // takes as no outline.
        if (!s.materials->empty() && quality.has("Outline")) outline = s.materials->front()->get<Color>("_OutlineColor", {0, 0, 0, 0});
    }
    // How far the box extends from its middle along way. The result grows with the length of way,
    // so it can be compared with dot products of the same way.
    float reach(Vec3 way) const { return std::abs(way.x) * half.x + std::abs(way.y) * half.y + std::abs(way.z) * half.z; }
    bool outlined() const { return seen && outline.a > 0; }
};

// Where most things stand. What is far off, such as clouds, goes without shadows, so that the rest has finer ones.
static Bounds shadowed(const std::vector<Shot::Copy>& copies) {
    Bounds all;
    Vec3 sum, squares;
    float count = 0;
    for (auto& copy : copies) {
        if (copy.half.y <= 0.02f * copy.half.x) continue;  // the ground throws none
        all.add(copy.middle - copy.half);
        all.add(copy.middle + copy.half);
        float weight = float(copy.solid->mesh->triangles.size());
        sum += copy.middle * weight;
        // half * half / 3 is the mean square of points spread evenly over a box, so a large thing
        // widens the spread even when it stands alone.
        squares += (copy.middle * copy.middle + copy.half * copy.half / 3) * weight;
        count += weight;
    }
    if (count == 0) return all;
    Vec3 mean = sum / count, spread = squares / count - mean * mean;
    // 2.4 standard deviations to each side of the mean, weighted by triangles, then cut to the
    // true bounds: a spread of 4 gives a deviation of 2 and a reach of 4.8.
    Vec3 reach = Vec3(std::sqrt(spread.x), std::sqrt(spread.y), std::sqrt(spread.z)) * 2.4f, low = mean - reach, high = mean + reach;
    return {{std::max(all.low.x, low.x), std::max(all.low.y, low.y), std::max(all.low.z, low.z)},
            {std::min(all.high.x, high.x), std::min(all.high.y, high.y), std::min(all.high.z, high.z)}};
}

Shot::Shot(std::span<const Solid> solids, const Sight& sight, const Lighting& lighting) : part_(sight.part) {
    std::vector<Copy> copies;
    for (auto& solid : solids) if (!solid.mesh->triangles.empty()) copies.emplace_back(solid);
    see(copies, sight);
    shine(copies, lighting);
    list(copies);
}

void Shot::see(std::vector<Copy>& copies, const Sight& sight) {
    auto& view = sight.view;
    Vec2 size = sight.size, zoom{2 * view.zoom / size.x, 2 * view.zoom / size.y}, aside{2 * view.middle.x / size.x - 1, 2 * view.middle.y / size.y - 1};
    // Folds the eye's position into the fourth number, so that one dot product with (p, 1) gives
    // dot(p - eye, way) + more.
    auto row = [&](Vec3 way, float more) { return Four(way, more - dot(view.eye, way)); };
    look_.size = {size.x, size.y, 0, 0};
    look_.eye = view.eye, look_.forward = view.forward;
    look_.amounts.w = 1.2f * size.y / 720;
    // In a deep view the fourth row is the distance ahead, by which the card divides. The shift
    // aside is therefore multiplied by that distance too, to survive the division. In a flat view
    // w stays 1 and the shift is simply added.
    if (view.deep) {
        look_.view[0] = row(view.right * zoom.x + view.forward * aside.x, 0);
        look_.view[1] = row(view.up * zoom.y + view.forward * aside.y, 0);
        look_.view[3] = row(view.forward, 0);
    } else {
        look_.view[0] = row(view.right * zoom.x, aside.x);
        look_.view[1] = row(view.up * zoom.y, aside.y);
        look_.view[3] = {0, 0, 0, 1};
    }

    float nearest = INFINITY;  // what is kept of a distance is finest there, and surfaces that nearly touch would flicker
    for (auto& copy : copies) {
        float far = dot(copy.middle - view.eye, view.forward), deep = copy.reach(view.forward);
        copy.seen = far + deep > sight.nearest;
        for (int edge : {0, 1})
            for (float side : {-1.0f, 1.0f}) {  // what lies within it has more than 0 here
                // Tests w + x, w - x, w + y and w - y against 0, each with the box's reach added.
                // A box is dropped only if it lies wholly beyond one side, so some just past a
                // corner may still be kept.
                auto &across = look_.view[edge], &whole = look_.view[3];
                Vec3 way{whole.x + side * across.x, whole.y + side * across.y, whole.z + side * across.z};
                copy.seen &= dot(way, copy.middle) + whole.w + side * across.w + copy.reach(way) > 0;
            }
        if (copy.seen) nearest = std::min(nearest, far - deep);
    }
    if (view.deep) {
        // Gives (d - 2n) / d for a distance d: -1 at the near plane n, nearing 1 far away, so
        // there is no far limit. If the nearest thing is 10 away, n is 5. The cap of 1e6 keeps
        // infinity out when nothing is seen.
        look_.view[2] = row(view.forward, -2 * std::max(sight.nearest, std::min(nearest / 2, 1e6f)));
    } else {
        float deep = sight.farthest - sight.nearest;
        look_.view[2] = row(view.forward * (2 / deep), -2 * sight.nearest / deep - 1);
    }
}

void Shot::shine(const std::vector<Copy>& copies, const Lighting& lighting) {
    auto& light = lighting.light;
    look_.sun = light.sun, look_.glow = light.glow, look_.sky = light.sky, look_.ground = light.ground, look_.haze = light.haze, look_.rim = lighting.rim, look_.behind = lighting.behind, look_.up = light.up;
    look_.amounts.x = lighting.hazeFrom, look_.amounts.y = 1 / (lighting.hazeTo - lighting.hazeFrom);
    look_.amounts.z = lighting.shade;
    // With no shade, amounts.z keeps part below the limit in Things, so the shadow map is not read
    // there.
    if (lighting.shade <= 0 || copies.empty()) return;

    Vec3 across = normal(cross({0, 1, 0}, light.sun)), upward = cross(light.sun, across), away = light.sun * -1;
    Bounds area = shadowed(copies);
    auto reach = [&](Vec3 way) {
        Vec3 half = area.size() / 2;
        return std::abs(way.x) * half.x + std::abs(way.y) * half.y + std::abs(way.z) * half.z;
    };
    // In steps, and at whole pixels: otherwise all edges would tremble when one thing moves.
    side_ = quality.level > 2 ? 2048 : 1024;
    float side = float(side_), widest = 2 * std::max({reach(across), reach(upward), 5e-4f});
    // Pixels per unit, rounded down to a quarter power of two. For a side of 1024 and a width of
    // 10, 1022 / 10 = 102.2 becomes 2^6.5, about 90.5. The two spare pixels leave room for the
    // whole-pixel shift in row.
    float zoom = std::exp2(std::floor(std::log2((side - 2) / widest) * 4) / 4);
    auto row = [&](Vec3 way) { return Four(way * (zoom / side), -std::floor((dot(area.center(), way) - reach(way)) * zoom) / side); };
    look_.shadow[0] = row(across), look_.shadow[1] = row(upward);

    float low = INFINITY, high = -INFINITY;
    // All copies count here, even those shadowed() left out, so that the depth range holds
    // whatever may throw or catch a shadow.
    for (auto& copy : copies) {
        float far = dot(copy.middle, away), deep = copy.reach(away);
        low = std::min(low, far - deep), high = std::max(high, far + deep);
    }
    float slack = 1.2f / zoom, range = high - low + 2 * slack;  // so much further it shines, lest things darken themselves
    // The lowest depth becomes 0 and the highest stays 2 * slack short of the end, so the push by
    // size.z in Shade still fits below 1.
    look_.shadow[2] = {away / range, -low / range};
    look_.size.z = slack / range;
}

// Copies of one mesh stand together: first those with an outline, then others that are seen, then those that only throw shadows.
void Shot::list(std::vector<Copy>& copies) {
    // false sorts before true. Each pass can then draw just the first so many copies of a group:
    // with 5 copies, 3 seen and 2 of those outlined, the passes draw 5, 3 and 2.
    std::ranges::sort(copies, {}, [](const Copy& c) { return std::tuple(c.solid->mesh, !c.seen, !c.outlined()); });
    std::vector<const Mesh*> wanted;
    for (auto& copy : copies) if (wanted.empty() || wanted.back() != copy.solid->mesh) wanted.push_back(copy.solid->mesh);
    auto& meshes = onCard<Meshes>();
    meshes.hold(wanted);
    meshes_ = meshes.number();

    const Mesh* last = nullptr;
    for (auto& copy : copies) {
        auto& [mesh, materials, frame] = *copy.solid;
        // The step from copy to copy is taken from the group's first copy, so all solids that
        // share a mesh need equally many materials. With two materials the step is 6: in a group
        // starting at 12, copy 3 starts at 30 and its first tint is at 34.
        if (std::exchange(last, mesh) != mesh)
            groups_.push_back({mesh->onCard.place, int(mesh->triangles.size()), int(table_.size()), 4 + int(materials->size()), 0, 0, 0});
        auto& group = groups_.back();
        ++group.count;
        group.seen += copy.seen;
        group.outlined += copy.outlined();
        const Vec3 &x = copy.x, &y = copy.y, &z = copy.z, &at = frame.position;
        // The axes are columns of the placement but are stored by row, so that entry(0) with (p,
        // 1) gives the world x.
        table_.insert(table_.end(), {{x.x, y.x, z.x, at.x}, {x.y, y.y, z.y, at.y}, {x.z, y.z, z.z, at.z}, copy.outline});
        for (auto& material : *materials)
            table_.push_back((material->get<Color>("_BaseColor") * material->get<Color>("_EmissionColor")).with(material->get<float>("_Glow")));
    }
}

// ---- on the card ----

void Shot::draw(const Target& target) const {
    auto& tools = onCard<Tools>();
    auto drawCopies = [&](const SolidProgram& program, int Group::*count) {
        program.use();
        onCard<Meshes>().use();
        for (auto& group : groups_) {
            if (!(group.*count)) continue;
            glUniform2i(program.copies, group.first, group.step);
            auto* from = reinterpret_cast<const void*>(size_t(group.order) * sizeof(int));
            glDrawElementsInstanced(GL_TRIANGLES, group.length, GL_UNSIGNED_INT, from, group.*count);
        }
    };
    tools.set(look_, table_);
    glDisable(GL_BLEND);
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW);
    glDepthFunc(GL_LEQUAL);
    if (side_) {
        tools.shadows.begin(side_);
        drawCopies(tools.shade, &Group::count);
    }

    // Must follow the shadow pass, which leaves its own framebuffer and viewport set.
    target.begin();
    if (backdrop) {
        auto& color = backdrop->color;
        // Colour is multiplied by alpha beforehand, as the blending below expects. This clear
        // comes before the scissor and covers the whole target; the depth clear after it touches
        // only this camera's part.
        glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    auto whole = [](float v) { return GLint(std::lround(v)); };
    glEnable(GL_SCISSOR_TEST);
    glScissor(whole(part_.corner.x), whole(part_.corner.y), whole(part_.size.x), whole(part_.size.y));
    glClear(GL_DEPTH_BUFFER_BIT);
    if (hollow) glDisable(GL_CULL_FACE);
    drawCopies(tools.things, &Group::seen);
    glEnable(GL_CULL_FACE);
    // Only the far sides of the widened mesh are drawn, so the outline does not cover the thing's
    // front.
    glCullFace(GL_FRONT);
    drawCopies(tools.outlines, &Group::outlined);
    // Restored because draw() turns culling on at its start without saying which side to cull.
    glCullFace(GL_BACK);

    glDisable(GL_CULL_FACE);
    // Sky and veils are still hidden by things in front, but leave no depth, so veils do not cut
    // each other off.
    glDepthMask(false);
    if (backdrop && backdrop->sky) {
        glDisable(GL_SCISSOR_TEST);
        tools.sky.draw(*backdrop);
        glEnable(GL_SCISSOR_TEST);
    }
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    tools.veils.draw(veils);
    // glClear obeys both the depth mask and the scissor, so leaving either set would spoil the
    // clearing of the next shadow map.
    glDepthMask(true);
    glDisable(GL_SCISSOR_TEST);
}

}  // namespace pelagor
