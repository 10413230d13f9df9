// Animations of what boosts and special bubbles do in a battle.
#pragma once
#include <string>

class Node;

// Replaces the children of `parent` with an animation from content/Shop/EffectDemos.
Node* ShowEffectDemo(Node* parent, const std::string& name);
