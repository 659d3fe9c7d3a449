/*
 * Packs the vertices and triangle indices of many meshes into two large buffers behind one vertex
 * array. hold() appends those that are not there yet; if they do not fit, it starts anew and puts
 * in all that are wanted. Each mesh remembers the number of the buffer and its first index there,
 * so a new number makes all old places invalid at once.
 */
#include "engine/pictures/meshes.h"

#include <vector>

namespace pelagor {

// Shared by all instances, so that no two of them, nor one before and after it was emptied, have
// the same number.
static int lastNumber = 0;

Meshes::Meshes() { beginAnew(0, 0); }

// Empties the buffer. Meshes that are still wanted are put in again; the others have made room.
void Meshes::beginAnew(size_t vertices, size_t order) {
    // Twice the need leaves room to grow: 100000 vertices get room for 200000, and 1000 get the
    // least, 131072.
    room_ = std::max<size_t>(2 * vertices, 1 << 17);
    orderRoom_ = std::max<size_t>(2 * order, 1 << 19);
    used_ = orderUsed_ = 0;
    number_ = ++lastNumber;

    // The vertex array must be bound first, since it records the index buffer and the attributes
    // set below.
    use();
    glBindBuffer(GL_ARRAY_BUFFER, vertices_);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(room_ * sizeof(Mesh::Vertex)), nullptr, GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, order_);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(orderRoom_ * sizeof(int)), nullptr, GL_STATIC_DRAW);

    using Vertex = Mesh::Vertex;
    for (GLuint part : {0, 1, 2, 3}) glEnableVertexAttribArray(part);
    glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Vertex), placeInBuffer(offsetof(Vertex, at)));
    glVertexAttribPointer(1, 3, GL_FLOAT, false, sizeof(Vertex), placeInBuffer(offsetof(Vertex, normal)));
    glVertexAttribIPointer(2, 1, GL_INT, sizeof(Vertex), placeInBuffer(offsetof(Vertex, material)));
    glVertexAttribPointer(3, 1, GL_FLOAT, false, sizeof(Vertex), placeInBuffer(offsetof(Vertex, shade)));
}

template <class T> static void put(GLenum buffer, size_t place, const std::vector<T>& all) {
    glBufferSubData(buffer, GLintptr(place * sizeof(T)), GLsizeiptr(all.size() * sizeof(T)), all.data());
}

void Meshes::hold(std::span<const Mesh* const> wanted) {
    size_t vertices = 0, order = 0, newVertices = 0, newOrder = 0;
    for (auto* mesh : wanted) {
        vertices += mesh->vertices.size();
        order += mesh->triangles.size();
        if (isHere(*mesh)) continue;
        newVertices += mesh->vertices.size();
        newOrder += mesh->triangles.size();
    }
    if (!newOrder) return;

    bool fits = used_ + newVertices <= room_ && orderUsed_ + newOrder <= orderRoom_;
    // From here on isHere() is false for all meshes, so the loop below puts in every wanted one,
    // not just the new ones.
    if (!fits) beginAnew(vertices, order);

    use();
    glBindBuffer(GL_ARRAY_BUFFER, vertices_);
    std::vector<int> moved;
    for (auto* mesh : wanted) {
        // Asked again because a mesh may be listed twice: its first round sets onCard, and the
        // second skips it.
        if (isHere(*mesh)) continue;

        moved = mesh->triangles;  // their vertices are counted from the buffer's start
        // With 500 vertices in use, index 3 becomes 503.
        for (int& vertex : moved) vertex += int(used_);
        put(GL_ARRAY_BUFFER, used_, mesh->vertices);
        put(GL_ELEMENT_ARRAY_BUFFER, orderUsed_, moved);

        mesh->onCard = {number_, int(orderUsed_)};
        used_ += mesh->vertices.size();
        orderUsed_ += moved.size();
    }
}

}  // namespace pelagor
