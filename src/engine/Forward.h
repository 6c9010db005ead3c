/*
 * Declares engine types for headers that need only pointers or references.
 */
#pragma once

namespace Engine {
class Camera;
class Component;
class DrawModifier;
class Graphic;
class Node;
class Scene;
struct ComponentType;
struct ILayoutPart;
struct MeshModifier;
template <class T>
class Link;
}  // namespace Engine
