/*
 * Holds the programs that draw solid things, their shadows and outlines, the sky, and veils and
 * sparks, and hands them their data. The uniforms are shared by nearly all of them, and what
 * differs from copy to copy lies in a texture that the vertex programs look up by instance.
 * Shadows are drawn first, into a depth texture that stays on texture unit 1, where the program
 * for things compares against it. Veils and sparks send their own vertices with each call.
 */
#include "engine/pictures/solid_tools.h"

#include <algorithm>
#include <string>
#include <utility>

namespace pelagor {

// ---- the programs ----

static const std::string uniforms = R"(
    layout(std140) uniform Uniforms {
        vec4 view[4], shadow[3];  // rows that lead from the world into the picture, and into the shadows
        vec4 sun, glow, sky, ground, haze, rim, behind;
        vec4 up, eye, forward;
        vec4 amounts;             // where haze begins, how fast it grows; how dark shadows are; how thick outlines are
        vec4 size;                // of the picture; how much further the sun shines than to the thing that it meets
    };
    vec4 seen(vec3 world) {
        vec4 p = vec4(world, 1);
        return vec4(dot(view[0], p), dot(view[1], p), dot(view[2], p), dot(view[3], p));
    }
    vec3 shadowed(vec3 world) {
        vec4 p = vec4(world, 1);
        return vec3(dot(shadow[0], p), dot(shadow[1], p), dot(shadow[2], p));
    }
    )";

// Of each copy the table has three rows that put it into the world, its outline's colour, and its tints, whose alpha
// says how much of their light is their own.
static const std::string copied = uniforms + R"(
    layout(location = 0) in vec3 at;
    layout(location = 1) in vec3 normal;
    layout(location = 2) in int material;
    layout(location = 3) in float shade;
    uniform highp sampler2D table;
    uniform ivec2 copies;         // the first one's place in the table, and from one to the next
    vec4 entry(int i) {
        int n = copies.x + gl_InstanceID * copies.y + i;
        return texelFetch(table, ivec2(n & 1023, n >> 10), 0);
    }
    vec3 placed(vec4 p) { return vec3(dot(entry(0), p), dot(entry(1), p), dot(entry(2), p)); }
    )";

// A normal goes in with 0 as its fourth number, so it is turned and scaled but not moved. Its
// length is put right only in the fragment program. Tints begin at entry 4, behind three rows and
// the outline's colour.
static const std::string thingVertex = copied + R"(
    out vec3 place, facing;
    out float shaded;
    flat out vec4 tint;
    void main() {
        place = placed(vec4(at, 1));
        facing = placed(vec4(normal, 0));
        shaded = shade;
        tint = entry(4 + material);
        gl_Position = seen(place);
    })";

// A shadow takes away only the sun's share of the light, judged by green: if sun and surroundings
// give 0.5 each, the share is half, and full shadow at full strength leaves 0.5 of red, 0.53 of
// green and 0.6 of blue, so it looks cooler. Where the share is tiny, the lookups are saved.
// Places outside the shadow picture count as lit. The size of the softening, reach, isn't declared
// here, because the constructor puts it in front of this text.
static const std::string thingFragment = uniforms + R"(
    uniform sampler2DShadow shadows;
    in vec3 place, facing;
    in float shaded;
    flat in vec4 tint;
    out vec4 pixel;
    float missing() {             // part of the sun's light; what is near counts, too, so that edges are soft
        vec3 at = shadowed(place);
        if (at != clamp(at, 0.0, 1.0)) return 0.0;

        vec2 next = 1.0 / vec2(textureSize(shadows, 0));
        float lit = 0.0, row = float(2 * reach + 1);
        for (int y = -reach; y <= reach; ++y)
            for (int x = -reach; x <= reach; ++x) lit += textureLod(shadows, at + vec3(vec2(x, y) * next, 0), 0.0);
        return 1.0 - lit / (row * row);
    }
    void main() {
        vec3 normal = normalize(gl_FrontFacing ? facing : -facing);
        float high = dot(normal, up.xyz) * 0.5 + 0.5, sunny = max(dot(normal, sun.xyz), 0.0);
        vec3 light = (mix(ground.rgb, sky.rgb, high) + glow.rgb * sunny) * shaded;
        float part = glow.g * sunny * shaded / light.g * amounts.z;
        if (part > 0.01) light *= 1.0 - missing() * part * vec3(1, 0.94, 0.8);

        float edge = max(dot(normal, behind.xyz), 0.0) * (1.0 - max(dot(normal, -forward.xyz), 0.0));
        light += rim.rgb * edge * edge;
        vec3 color = tint.rgb * mix(light, vec3(1), tint.a);

        float hazy = clamp((distance(place, eye.xyz) - amounts.x) * amounts.y, 0.0, 1.0);
        pixel = vec4(mix(color, haze.rgb, hazy), 1);
    })";

// The shadow picture counts from 0 to 1 and the card from -1 to 1, hence the doubling. The depth
// is pushed away from the sun by size.z first; without it, surfaces would darken themselves in
// patches.
static const std::string shadowVertex = copied + R"(
    void main() { gl_Position = vec4((shadowed(placed(vec4(at, 1))) + vec3(0, 0, size.z)) * 2.0 - 1.0, 1); }
    )";

// An outline is the thing once more, a little larger and a little behind it: only what stands out at its sides shows.
static const std::string outlineVertex = copied + R"(
    flat out vec4 tint;
    void main() {
        vec3 place = placed(vec4(at, 1));
        vec4 here = seen(place), further = seen(place + forward.xyz * 0.35);
        vec4 beside = seen(place + normalize(placed(vec4(normal, 0))) * 0.01);

        vec2 way = (beside.xy / beside.w - here.xy / here.w) * size.xy;
        here.xy += way / max(length(way), 0.0001) * amounts.w * 2.0 / size.xy * here.w;
        here.z = further.z / further.w * here.w;

        tint = entry(3);
        gl_Position = here;
    })";

// Corners at 0 and 2 land at -1 and 3, so one triangle reaches over the whole picture without a
// seam. Its depth of 1 is the farthest there is. The picture's first row belongs at the top, so
// the height is turned over.
static const std::string skyVertex = R"(
    uniform float turn;
    out vec2 place;
    void main() {
        vec2 at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;  // a triangle that covers all
        place = vec2(at.x + turn, 1.0 - at.y);
        gl_Position = vec4(at * 2.0 - 1.0, 1, 1);
    })";

// Colours leave already multiplied by their alpha, as those of sparks do: 0.8 at alpha 0.5 becomes
// 0.4. Whatever blends them must not multiply by alpha again.
static const std::string veilVertex = uniforms + R"(
    layout(location = 0) in vec3 at;
    layout(location = 1) in vec4 color;
    out vec4 tint;
    void main() {
        tint = vec4(color.rgb * color.a, color.a);
        gl_Position = seen(at);
    })";

// Each particle is a fan of triangles: a star's points are sharp, a light has eight sides and fades towards them.
static const std::string sparkVertex = uniforms + R"(
    layout(location = 0) in vec3 at;
    layout(location = 1) in vec3 along;
    layout(location = 2) in vec3 aside;
    layout(location = 3) in vec4 color;
    layout(location = 4) in float spikes;
    out vec4 tint;
    void main() {
        int sides = spikes > 0.0 ? int(2.0 * spikes) : 8, corner = gl_VertexID % 3;
        int side = min(gl_VertexID / 3 + corner / 2, sides);  // what is too much for a small star has no width
        float angle = 6.2831853 * float(side) / float(sides), far = spikes > 0.0 && side % 2 == 1 ? 0.45 : 1.0;
        vec3 place = corner == 0 ? at : at + (along * cos(angle) + aside * sin(angle)) * far;

        float cover = corner == 0 || spikes > 0.0 ? color.a : 0.0;
        tint = vec4(color.rgb * cover, cover);
        gl_Position = seen(place);
    })";

// Shadows need only depth, which the card writes without any help from this program.
constexpr const char* nothing = "void main() {}";
constexpr const char* outlined = "flat in vec4 tint; out vec4 pixel; void main() { pixel = vec4(tint.rgb, 1); }";
// Unlike that of an outline, this tint isn't flat, so it can fade from corner to corner.
constexpr const char* tinted = "in vec4 tint; out vec4 pixel; void main() { pixel = tint; }";
constexpr const char* pictured =
    "uniform sampler2D image; in vec2 place; out vec4 pixel; void main() { pixel = texture(image, place); }";

// An imitated card would spend a third of its time on soft shadows.
SolidTools::SolidTools()
    : things(thingVertex, (cardIsImitated() ? "const int reach = 0;" : "const int reach = 1;") + thingFragment),
      shadows(shadowVertex, nothing), outlines(outlineVertex, outlined), sky_(skyVertex, pictured),
      veils_(veilVertex, tinted), sparks_(sparkVertex, tinted) {
    // A uniform is set in the program that is in use, so this comes first. The 1 is the texture
    // unit that beginShadows() puts the depths on.
    things.use();
    glUniform1i(things.value("shadows"), 1);

    // The vertex array remembers the layout and the buffer that was bound when each pointer was
    // set, so drawing later needs only the array.
    glBindVertexArray(veilArray_);
    glBindBuffer(GL_ARRAY_BUFFER, veilVertices_);
    for (GLuint part : {0, 1}) glEnableVertexAttribArray(part);
    glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Veil::Vertex), placeInBuffer(offsetof(Veil::Vertex, at)));
    glVertexAttribPointer(1, 4, GL_FLOAT, false, sizeof(Veil::Vertex), placeInBuffer(offsetof(Veil::Vertex, color)));

    glBindVertexArray(sparkArray_);
    glBindBuffer(GL_ARRAY_BUFFER, sparkRecords_);
    // The order is that of the locations in the sparks' program, since the index below becomes the
    // location.
    constexpr std::pair<GLint, size_t> parts[] = {
        {3, offsetof(Veil::Spark, at)},    {3, offsetof(Veil::Spark, along)},  {3, offsetof(Veil::Spark, aside)},
        {4, offsetof(Veil::Spark, color)}, {1, offsetof(Veil::Spark, spikes)}};
    for (GLuint i = 0; auto [size, place] : parts) {
        glEnableVertexAttribArray(i);
        glVertexAttribPointer(i, size, GL_FLOAT, false, sizeof(Veil::Spark), placeInBuffer(place));
        // Moves on once for each spark instead of each vertex; the corners are worked out from the
        // vertex number.
        glVertexAttribDivisor(i, 1);
        ++i;
    }
}

// ---- what they read ----

void SolidTools::read(const RenderPass::Uniforms& uniforms, const std::vector<RenderPass::Four>& table) const {
    // This also binds the buffer to the plain target, which the next call fills. The struct has to
    // match the std140 block in the programs, member by member.
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, uniforms_);
    glBufferData(GL_UNIFORM_BUFFER, sizeof uniforms, &uniforms, GL_STREAM_DRAW);

    // Has to agree with entry() in the programs, which splits a number by & 1023 and >> 10.
    constexpr int width = 1024;
    // 2500 entries make 2 whole rows and 452 in a third. With 2048 the third row is there but
    // stays unused, and an empty table still gets one row, so the texture never has a height of 0.
    int whole = int(table.size()) / width, more = int(table.size()) % width;  // rows, and what the last one holds
    glBindTexture(GL_TEXTURE_2D, table_);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, width, whole + 1, 0, GL_RGBA, GL_FLOAT, nullptr);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width, whole, GL_RGBA, GL_FLOAT, table.data());
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, whole, more, 1, GL_RGBA, GL_FLOAT, table.data() + whole * width);
    // Entries are numbers, not colours to be mixed. The default filter would also ask for smaller
    // levels, which this texture doesn't have.
    for (auto way : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, way, GL_NEAREST);
}

// Leaves its own framebuffer and viewport set, so that what is drawn next lands in the shadow
// picture. Whoever goes on to the visible picture has to set both again.
void SolidTools::beginShadows(int side) {
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, depths_);
    glBindFramebuffer(GL_FRAMEBUFFER, shadowed_);

    // Storage and settings are kept from picture to picture, and made anew only for another size.
    if (side_ != side) {
        side_ = side;
        glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, side, side, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT,
                     nullptr);
        for (auto way : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, way, GL_LINEAR);
        for (auto way : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, way, GL_CLAMP_TO_EDGE);
        // The programs read this through a sampler2DShadow, which needs the comparing mode: a
        // lookup answers how much of the light passes, not how deep it is.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depths_, 0);
    }

    // Back to the first unit, or the next texture to be bound would push the depths off theirs.
    glActiveTexture(GL_TEXTURE0);
    glViewport(0, 0, side, side);
    // Clearing heeds the depth mask, so writing depth has to be switched on by now.
    glClear(GL_DEPTH_BUFFER_BIT);
}

// Binds the sky to the active unit in place of what was there. The corners come from the vertex
// number alone, so no buffer is read.
void SolidTools::drawSky(const RenderPass::Backdrop& backdrop) const {
    sky_.use();
    glUniform1f(turn_, backdrop.turn);
    glBindTexture(GL_TEXTURE_2D, backdrop.sky->handle);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

template <class T> static void send(GLuint buffer, const std::vector<T>& all) {
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    // Gives the buffer new storage each time, so that the card can finish reading the old content
    // without holding up this call.
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(all.size() * sizeof(T)), all.data(), GL_STREAM_DRAW);
}

// Cloth goes first and sparks over it. Both need the uniforms from read(), and blending is left as
// the caller has set it.
void SolidTools::drawVeils(const Veil::Cloth& veils) const {
    if (!veils.vertices.empty()) {
        veils_.use();
        glBindVertexArray(veilArray_);
        send(veilVertices_, veils.vertices);
        glDrawArrays(GL_TRIANGLES, 0, GLsizei(veils.vertices.size()));
    }

    // The check is needed not only to save a call: an empty list has no largest element to ask
    // for.
    if (!veils.sparks.empty()) {
        float spikes = std::ranges::max(veils.sparks, {}, &Veil::Spark::spikes).spikes;
        // All sparks of one call get the same number of triangles. A star with 5 spikes has 10
        // sides, so 30 vertices are drawn for each spark; those with fewer sides fold the rest to
        // nothing. Eight is the least, because lights without spikes need that many.
        int triangles = std::max(8, int(2 * spikes));  // as many as the spark with most sides has
        sparks_.use();
        glBindVertexArray(sparkArray_);
        send(sparkRecords_, veils.sparks);
        glDrawArraysInstanced(GL_TRIANGLES, 0, 3 * triangles, GLsizei(veils.sparks.size()));
    }
}

}  // namespace pelagor
