// The shapes of all solid things, side by side in one buffer on the card: to draw another one changes no buffer.
#pragma once
#include "engine/pictures/gl.h"
#include "engine/pictures/shapes.h"

#include <span>

namespace pelagor {

class Meshes {
public:
    Meshes();
    void hold(std::span<const Mesh* const> wanted);  // puts them into the buffer, unless they are there
    void use() const { glBindVertexArray(array_); }
    int number() const { return number_; }           // another one once the buffer was emptied: all places are lost

private:
    void beginAnew(size_t vertices, size_t order);
    bool isHere(const Mesh& mesh) const { return mesh.onCard.meshes == number_; }

    GlHandle<glGenVertexArrays, glDeleteVertexArrays> array_;
    GlHandle<glGenBuffers, glDeleteBuffers> vertices_, order_;
    size_t room_ = 0, used_ = 0, orderRoom_ = 0, orderUsed_ = 0;
    int number_ = 0;
};

}  // namespace pelagor
