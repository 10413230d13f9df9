#include "tools/characters/faces.h"

#include "tools/characters/rig.h"

namespace {

// Height of the eyelid at the outer and inner end of the eye; -1 is wide open.
std::optional<std::pair<double, double>> LidOf(Eye eye) {
  switch (eye) {
    case Eye::Angry: return {{-0.85, -0.1}};
    case Eye::Fierce: return {{-0.6, 0.12}};
    case Eye::Sad: return {{-0.15, -0.8}};
    case Eye::Worry: return {{-0.45, -0.95}};
    case Eye::Sly: return {{-0.2, -0.2}};
    case Eye::Cool: return {{0, 0}};
    case Eye::Soft: return {{-0.55, -0.62}};
    default: return {};
  }
}

double BrowTurn(Eye eye) {
  switch (eye) {
    case Eye::Angry: return 15;
    case Eye::Fierce: return 20;
    case Eye::Sad: return -16;
    case Eye::Worry: return -18;
    case Eye::Pain: return 12;
    case Eye::Happy: return -6;
    case Eye::Sly: return 6;
    case Eye::Cool: return 0;
    case Eye::Wide: return -8;
    default: return 2;
  }
}

using Place = FacePlaces::EyePlace;

// Draws the upper eyelid: the part of the eye above a slanting line.
Drawing Lid(Tone skin, const Place& e, double left, double right) {
  Points edge;
  for (int i = 0; i <= 36; i++) {
    double angle = M_PI + i * M_PI / 18, x = std::cos(angle), y = std::sin(angle);
    if (y <= left + (right - left) * (x + 1) / 2 + 1e-6)
      edge.push_back({float(e.x + x * (e.wide + 0.6)), float(e.y + y * (e.high + 0.6))});
  }
  if (edge.size() < 3) return {};
  auto [first, last] = std::ranges::minmax(edge, {}, &Vec2::x);
  return Path(Polygon(edge), Mix(skin, Shade(skin, 0.36), 0.45)) + Line(SvgText("M", first, "L", last), ink, 5);
}

Drawing ClosedEye(const Place& e, Eye look, bool front) {
  auto [x, y, w, h] = e;
  if (look == Eye::Happy) return Line(SvgText("M", x - w, y + 6, "Q", x, y - h * 1.3, x + w, y + 6), ink, 6.4);
  if (look == Eye::Shut) return Line(SvgText("M", x - w, y, "Q", x, y + h * 0.85, x + w, y), ink, 6);
  double m = front ? -1 : 1;  // for pain, the eyes are drawn as > <
  return Line(SvgText("M", x - w * 0.8 * m, y - h * 0.62, "L", x + w * 0.7 * m, y, "L", x - w * 0.8 * m, y + h * 0.62),
              ink, 6.4);
}

Drawing Spiral(const Place& e) {
  Points path;
  for (int i = 0; i < 15; i++) {
    double r = 1 + i * (e.wide - 3) / 14;
    path.push_back({float(e.x + std::cos(i * 0.95) * r), float(e.y + std::sin(i * 0.95) * r * 1.15)});
  }
  return Line(Curve(path), ink, 3.6);
}

// Squids have round pupils, octopuses flat ones.
Drawing Iris(const Fighter& f, const Place& e, bool wide, Vec2 look) {
  double w = e.wide * (wide ? 0.46 : 0.74), h = w * 1.12;
  double x = e.x + look.x + (wide ? 0 : 2.6), y = e.y + look.y + (wide ? 0 : 1.5);
  Drawing pupil = BodyOf(f.body).pointed ? Ellipse(x, y, w * 0.56, h * 0.62, ink)
                                         : Rect(x - w * 0.64, y - h * 0.36, w * 1.28, h * 0.72, h * 0.36, ink);
  return Ellipse(x, y, w, h, f.iris) + Ellipse(x, y - h * 0.2, w * 0.98, h * 0.8, Mix(f.iris, ink, 0.5)).Faded(0.55) +
         pupil + Circle(x - w * 0.36, y - h * 0.46, w * 0.34, white) +
         Circle(x + w * 0.42, y + h * 0.45, w * 0.17, white).Faded(0.85);
}

Drawing DrawEye(const Fighter& f, const Place& e, Eye look, bool front, Vec2 gaze) {
  if (look == Eye::None) return {};
  if (look == Eye::Happy || look == Eye::Shut || look == Eye::Pain) return ClosedEye(e, look, front);
  Drawing eye = Ellipse(e.x, e.y - 1.4, e.wide + 3, e.high + 3.9, ink) + Ellipse(e.x, e.y, e.wide, e.high, "#fffdf6");
  if (look == Eye::Dizzy) return eye + Spiral(e);
  eye += Iris(f, e, look == Eye::Wide, gaze);
  if (auto lid = LidOf(look))
    eye += front ? Lid(f.skin, e, lid->second, lid->first) : Lid(f.skin, e, lid->first, lid->second);
  if (f.lashes) {
    double m = front ? 1 : -1, x = e.x + m * e.wide * 0.92;
    eye += Line(
        SvgText("M", x, e.y - e.high * 0.5, "l", m * 9, -5, "M", x - m * 3.5, e.y - e.high * 0.86, "l", m * 7.5, -8),
        ink, 4);
  }
  return eye;
}

Drawing DrawBrow(const Fighter& f, const Place& e, Eye look, double side) {
  double turn = BrowTurn(look), y = e.y - e.high - 10 + (turn > 8 ? 4 : turn < 0 ? -2 : 0);
  return Line(SvgText("M", e.x - e.wide * 0.85, y, "Q", e.x, y - 5, e.x + e.wide * 0.85, y), f.brows, 7)
      .Turned(turn * side, e.x, y);
}

// Draws the mouth with its middle at the origin.
Drawing DrawMouth(Mouth mouth) {
  const Tone inside = "#7c1440", tongue = "#ff7f92";
  auto line = [](const std::string& path, double width = 4.6) { return Line(path, ink, width); };
  switch (mouth) {
    case Mouth::None: return {};
    case Mouth::Smile: return line("M-11 -2Q1 9 12 -3");
    case Mouth::Smirk: return line("M-8 2Q7 6 14 -6");
    case Mouth::Flat: return line("M-9 0L10 0");
    case Mouth::Frown: return line("M-10 4Q1 -8 11 4");
    case Mouth::Wavy: return line("M-14 1C-9 -8 -4 8 1 0S10 -6 15 1");
    case Mouth::O: {
      const char* path = "M1 -8C11 -8 11 9 1 9C-9 9 -9 -8 1 -8";
      return Path(path, inside) + Ellipse(1, 5, 4, 2.6, tongue) + line(path, 4.2);
    }
    case Mouth::Grin:
    case Mouth::Laugh: {
      double deep = mouth == Mouth::Grin ? 14 : 19;
      std::string path = SvgText("M-15 -5Q0 -1.5 16 -6C16", deep, -14, deep, -15, -5, "Z");
      return Path(path, inside) + Path("M-13.6 -4.2Q0 -1 14.6 -5.2L13 0Q0 4 -12.2 1Z", white) +
             Ellipse(1, deep * 0.55, 6.5, 3.2, tongue) + line(path, 4.2);
    }
    case Mouth::Shout: {
      const char* path = "M-12 -7C-4 -11 8 -11 14 -7C19 17 -15 17 -12 -7Z";
      return Path(path, inside) + Path("M-11.4 -6.4C-4 -10 8 -10 13 -6.4L13 -2Q1 -1 -11.6 -2Z", white) +
             Ellipse(1.5, 7, 7, 3.4, tongue) + line(path, 4.2);
    }
    case Mouth::Teeth:
      return Path("M-14 -5Q0 -8 15 -5L14 6Q0 9 -13 6Z", white, ink, 4.2) +
             line("M-13 .6L14 .6M-5 -6L-5 7M5 -6L5 7", 2.4);
    case Mouth::Tongue: return Path("M-1 3C-2 17 12 17 10 1Z", tongue, ink, 3.6) + line("M-11 -2Q0 9 13 -3");
  }
  return {};
}

// Draws a stream of tears from each eye, with a drop at its end.
Drawing Tears(const FacePlaces& p, double run) {
  auto stream = [&](const Place& e, double side) {
    double x = e.x + side * (e.wide + 2), y = e.y + e.high * 0.7, far = 34 + 14 * run;
    std::string path = SvgText("M", x, y, "c", side * 10, 8, side * (far - 14), 6, side * far, 26 + 12 * run);
    const char* drop = "M0 -11C4 -4 8 0 8 5A8 8 0 0 1 -8 5C-8 0 -4 -4 0 -11Z";
    return Line(path, ink, 10) + Line(path, "#7fe9ff", 5.4) +
           Path(drop, "#7fe9ff", ink, 3.4).At(x + side * (far + 6), y + 38 + 26 * run, 0, 0.85 - 0.2 * run);
  };
  return stream(p.eyeBack, -1) + stream(p.eyeFront, 1);
}

}  // namespace

Drawing DrawFace(const Fighter& f, const FacePlaces& p, const Pose& pose) {
  Drawing face;
  if (f.blush) {
    Tone pink = Mix(f.skin, "#ff3d6e", 0.5);
    face += (Ellipse(p.eyeBack.x - 11, p.eyeBack.y + 27, 9, 5.4, pink)).Faded(0.6) +
            Ellipse(p.eyeFront.x + 9, p.eyeFront.y + 27, 7.4, 5.2, pink).Faded(0.6);
  }
  Eye back = f.eyes.back == Eye::None ? Eye::None : pose.eyes.back;
  Eye front = f.eyes.front == Eye::None ? Eye::None : pose.eyes.front;
  auto at = [&](Part part, const Drawing& drawing, double x, double y) {
    return Moved(drawing, pose[part], {float(x), float(y)});
  };
  face += at(Part::EyeBack, DrawEye(f, p.eyeBack, back, false, pose.look), p.eyeBack.x, p.eyeBack.y) +
          at(Part::EyeFront, DrawEye(f, p.eyeFront, front, true, pose.look), p.eyeFront.x, p.eyeFront.y);
  if (!f.brows.None()) face += DrawBrow(f, p.eyeBack, back, 1) + DrawBrow(f, p.eyeFront, back, -1);
  if (f.mouth != Mouth::None) {
    double size = BodyOf(f.body).pointed ? 1 : 1.15;
    face += at(Part::Mouth, DrawMouth(pose.mouth).At(p.mouth.x, p.mouth.y, 0, size), p.mouth.x, p.mouth.y);
  }
  if (pose.tears > 0) face += Tears(p, pose.tears);
  return face;
}
