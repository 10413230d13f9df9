// How components register with the canvas, and how clips, masks and outlines change the drawing of their nodes.
#include "engine/graphics/painter.h"
#include "engine/ui/canvas_tree.h"
#include "engine/ui/clip.h"
#include "engine/ui/graphic.h"
#include "engine/ui/group.h"
#include "engine/ui/label.h"
#include "engine/ui/outline.h"

void Graphic::Join(CanvasItem& item) { item.graphic = this; }
void Group::Join(CanvasItem& item) { item.group = this; }
void ClipBox::Join(CanvasItem& item) { item.clip = this; }
void Outline::Join(CanvasItem& item) { item.outline = this; }

void Clipping::Begin(Painter& painter, const CanvasItem& item, const Placement& place) const {
  painter.PushClip(place, item.box);
}

bool Clipping::Shows(Vec2 point, const CanvasItem& item) const { return item.box.Contains(point); }

void Mask::Begin(Painter& painter, const CanvasItem& item, const Placement& place) const {
  if (!item.graphic) return ClipBox::Begin(painter, item, place);
  painter.BeginMask();
  item.graphic->Draw(painter, place, item.box, 1);
  painter.EndMask();
}

bool Mask::Shows(Vec2 point, const CanvasItem& item) const {
  return item.graphic ? item.graphic->Covers(point, item.box) : ClipBox::Shows(point, item);
}

void Outline::Draw(Painter& painter, Graphic& graphic, const Placement& place, const Box& box, float opacity) const {
  Color shade = color.Faded(opacity * graphic.color.a);
  if (shadow != Vec2()) {
    Placement lower = place;
    lower.origin = place * shadow;
    graphic.DrawOutline(painter, lower, box, shade, width);
  }
  graphic.DrawOutline(painter, place, box, shade, width);
}

SCENE_NAMES(CanvasPart)
SCENE_NAMES(Graphic, color, touchable)
SCENE_NAMES(Label, text)
SCENE_NAMES(Group, opacity, interactable, blockTouches)
SCENE_NAMES(ClipBox)
SCENE_NAMES(Mask, showPicture)
SCENE_NAMES(Outline, color, width, shadow)
