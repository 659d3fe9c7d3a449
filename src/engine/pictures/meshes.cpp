#include "engine/pictures/meshes.h"

#include <vector>

namespace pelagor {

static int lastNumber = 0;

Meshes::Meshes() { beginAnew(0, 0); }

// Whoever is still wanted comes again. What nobody wants any more has made room.
void Meshes::beginAnew(size_t corners, size_t order) {
    room_ = std::max<size_t>(2 * corners, 1 << 17);
    orderRoom_ = std::max<size_t>(2 * order, 1 << 19);
    used_ = orderUsed_ = 0;
    number_ = ++lastNumber;
    use();
    glBindBuffer(GL_ARRAY_BUFFER, corners_);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(room_ * sizeof(Mesh::Corner)), nullptr, GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, order_);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(orderRoom_ * sizeof(int)), nullptr, GL_STATIC_DRAW);
    for (GLuint part : {0, 1, 2, 3}) glEnableVertexAttribArray(part);
    auto from = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
    glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Mesh::Corner), from(offsetof(Mesh::Corner, at)));
    glVertexAttribPointer(1, 3, GL_FLOAT, false, sizeof(Mesh::Corner), from(offsetof(Mesh::Corner, normal)));
    glVertexAttribIPointer(2, 1, GL_INT, sizeof(Mesh::Corner), from(offsetof(Mesh::Corner, material)));
    glVertexAttribPointer(3, 1, GL_FLOAT, false, sizeof(Mesh::Corner), from(offsetof(Mesh::Corner, shade)));
}

void Meshes::hold(std::span<const Mesh* const> wanted) {
    size_t corners = 0, order = 0, newCorners = 0, newOrder = 0;
    for (auto* mesh : wanted) {
        corners += mesh->corners.size();
        order += mesh->triangles.size();
        if (mesh->onCard.meshes == number_) continue;
        newCorners += mesh->corners.size();
        newOrder += mesh->triangles.size();
    }
    if (!newOrder) return;
    if (used_ + newCorners > room_ || orderUsed_ + newOrder > orderRoom_) beginAnew(corners, order);
    use();
    glBindBuffer(GL_ARRAY_BUFFER, corners_);
    std::vector<int> moved;
    for (auto* mesh : wanted) {
        if (mesh->onCard.meshes == number_) continue;
        moved = mesh->triangles;
        for (int& corner : moved) corner += int(used_);
        glBufferSubData(GL_ARRAY_BUFFER, GLintptr(used_ * sizeof(Mesh::Corner)), GLsizeiptr(mesh->corners.size() * sizeof(Mesh::Corner)), mesh->corners.data());
        glBufferSubData(GL_ELEMENT_ARRAY_BUFFER, GLintptr(orderUsed_ * sizeof(int)), GLsizeiptr(moved.size() * sizeof(int)), moved.data());
        mesh->onCard = {number_, int(orderUsed_)};
        used_ += mesh->corners.size();
        orderUsed_ += moved.size();
    }
}

}  // namespace pelagor
