#include "tools/characters/rig.h"

Drawing Moved(const Drawing& drawing, const Move& m, Vec2 pivot) {
  if (m.turn == 0 && m.wide == 1 && m.high == 1) return drawing.At(m.x, m.y);
  return drawing.At(-pivot.x, -pivot.y).At(pivot.x + m.x, pivot.y + m.y, m.turn, m.wide, m.high);
}

Pose PoseOf(const Fighter& f) {
  Pose pose;
  pose.armBack = f.armBack, pose.armFront = f.armFront;
  pose.eyes = f.eyes, pose.mouth = f.mouth;
  return pose;
}

namespace {

constexpr double outline = 10;  // line width; the fill covers the inner half
constexpr Vec2 neck{0, -72}, waist{0, -50};

// Shades of the skin, lit from above and from the front.
struct Skin {
  explicit Skin(Tone tone) : tone(tone), light(Light(tone, 0.5)), dark(Shade(tone, 0.36)), deep(Shade(tone, 0.58)) {}
  Tone tone, light, dark, deep;
};

struct SkinPart {
  std::string path;
  Paint fill;
  Drawing details;
  std::function<Drawing(const Drawing&)> place = [](const Drawing& drawing) { return drawing; };
};
// Draws all outlines before all fills, so that no outline is visible between two parts.
Drawing JoinSkinParts(const std::vector<SkinPart>& parts) {
  Drawing lines, fills;
  for (const SkinPart& part : parts) {
    lines += part.place(Path(part.path, ink, ink, outline));
    fills += part.place(Path(part.path, part.fill) + part.details);
  }
  return lines + fills;
}

// Rotates a line about its first point, and bends it more towards its end.
Points BendTail(Points line, const Move& m) {
  Vec2 hip = line[0];
  for (size_t i = 1; i < line.size(); i++) {
    double angle = Radians(m.turn + m.bend * double(i) / double(line.size() - 1));
    Vec2 p = line[i] - hip;
    double c = std::cos(angle), s = std::sin(angle);
    line[i] = hip + Vec2{float(p.x * c - p.y * s), float(p.x * s + p.y * c)};
  }
  for (Vec2& point : line) point += Vec2{float(m.x), float(m.y)};
  return line;
}

Drawing Suckers(Tone skin, const Points& line, double startWidth, double endWidth, double side, double from) {
  Drawing suckers;
  std::vector<CurvePoint> points = SampleCurve(line, 18);
  for (int k = 0; k <= 17; k += 3) {
    double u = k / 18., width = startWidth + (endWidth - startWidth) * u;
    if (u < from) continue;
    auto [at, along] = points[size_t(k)];
    suckers += Circle(at.x - along.y * width * 0.2 * side, at.y + along.x * width * 0.2 * side,
                      std::max(1.7, width * 0.15), Mix(skin, "#fff0dc", 0.66));
  }
  return suckers;
}

// The ball of light in the hand before a throw. It is pale, to match bubbles of any colour.
Drawing BallOfLight(double size, double glow) {
  Drawing ball = Circle(0, 0, 26, BoxRadial(0.38, 0.32, 0.75, {{0, white}, {0.4, "#fff3b0"}, {1, "#ffb43a"}}), ink, 4) +
                 Path(Star(0, 1, 13), "#fffdf0").Faded(0.9) + Line("M-16 -8C-14 -14 -10 -17 -5 -18", white, 4.4);
  if (glow > 0)
    ball =
        Circle(0, 0, 54, BoxRadial(0.5, 0.5, 0.5, {{0.4, "#fff3a0", 0.85}, {0.7, "#ffe34d", 0.3}, {1, "#ffe34d", 0}}))
            .Faded(glow) +
        ball;
  return ball.At(0, 10 + 24 * size, 0, size);
}

class Figure {
public:
  Figure(const Fighter& fighter, const Pose& asked)
      : f(fighter), pose(asked), body(BodyOf(fighter.body)), skin(fighter.skin) {
    for (const auto& [part, rest] : f.rest) {
      Move& m = pose[part];
      m = {m.turn + rest.turn, m.x + rest.x, m.y + rest.y, m.wide * rest.wide, m.high * rest.high, m.bend + rest.bend};
    }
  }

  Drawing Draw() const {
    auto onBody = [&](const Drawing& drawing) { return Moved(drawing, pose[Part::Body], waist); };
    Drawing armBack = Arm(pose.armBack, body.shoulderBack, f.propBack);
    Drawing figure = onBody(Worn(f.back, Part::Back, {-10, -70}));
    if (!pose.armsCrossed) figure += onBody(armBack);
    figure += body.tail ? Tail() : Legs();
    figure += onBody(Worn(f.torso, Part::Torso, waist));
    Drawing upper = Head() + Worn(f.neck, Part::Neck, neck) + Worn(f.over, Part::Over, waist);
    if (pose.armsCrossed) upper += armBack;
    figure += onBody(upper + Arm(pose.armFront, body.shoulderFront,
                                 pose.ball > 0 ? BallOfLight(pose.ball, pose.glow) : f.propFront));
    return Moved(figure.Scaled(f.size.x, f.size.y), pose[Part::Root], {});
  }

private:
  Drawing Worn(const Drawing& what, Part part, Vec2 pivot) const { return Moved(what, pose[part], pivot); }

  Drawing Legs() const {
    struct Leg {
      Part part;
      Points line;
      double hip, tip;
    };
    static const std::vector<Leg> thinBack = {{Part::Leg1Back, {{-20, -64}, {-34, -36}, {-36, -12}}, 16, 6},
                                              {Part::Leg5Back, {{20, -64}, {34, -36}, {36, -12}}, 16, 6}};
    static const std::vector<Leg> thin = {{Part::Leg1, {{-24, -78}, {-36, -46}, {-43, -20}, {-62, -7}}, 25, 5},
                                          {Part::Leg5, {{24, -78}, {36, -46}, {43, -20}, {62, -7}}, 25, 5},
                                          {Part::Leg2, {{-12, -78}, {-19, -44}, {-21, -18}, {-33, -1}}, 24, 5},
                                          {Part::Leg4, {{12, -78}, {19, -44}, {21, -18}, {33, -1}}, 24, 5},
                                          {Part::Leg3, {{0, -78}, {0, -44}, {2, -18}, {-3, 1}}, 24, 5}};
    static const std::vector<Leg> thickBack = {{Part::Leg1Back, {{-22, -64}, {-36, -36}, {-44, -14}}, 22, 14},
                                               {Part::Leg5Back, {{22, -64}, {36, -36}, {44, -14}}, 22, 14}};
    static const std::vector<Leg> thick = {
        {Part::Leg1, {{-26, -76}, {-44, -46}, {-56, -20}, {-76, -9}, {-90, -22}, {-82, -36}}, 31, 10},
        {Part::Leg5, {{26, -76}, {44, -46}, {56, -20}, {76, -9}, {90, -22}, {82, -36}}, 31, 10},
        {Part::Leg2, {{-13, -76}, {-23, -42}, {-30, -15}, {-44, -6}}, 30, 14},
        {Part::Leg4, {{13, -76}, {23, -42}, {30, -15}, {44, -6}}, 30, 14},
        {Part::Leg3, {{0, -76}, {0, -42}, {1, -17}, {4, -5}}, 30, 15}};
    Paint backFill = Linear(0, -60, 0, 0, {{0, skin.deep}, {1, skin.dark}});
    Paint fill = Linear(0, -76, 0, 0,
                        {{0, skin.dark},
                         {0.28, Mix(skin.tone, skin.dark, 0.6)},
                         {0.62, skin.tone},
                         {1, Mix(skin.tone, skin.light, 0.4)}});
    std::vector<SkinPart> back, front;
    for (const Leg& leg : body.pointed ? thinBack : thickBack)
      back.push_back({Tentacle(BendTail(leg.line, pose[leg.part]), leg.hip, leg.tip, {.steps = 6}), backFill, {}});
    for (const Leg& leg : body.pointed ? thin : thick) {
      Points line = BendTail(leg.line, pose[leg.part]);
      bool outer = leg.part == Part::Leg1 || leg.part == Part::Leg5, left = leg.part <= Part::Leg2;
      front.push_back(
          {Tentacle(line, leg.hip, leg.tip, {.steps = line.size() > 4 ? 9 : 7}), fill,
           body.pointed ? Drawing() : Suckers(skin.tone, line, leg.hip, leg.tip, left ? 1 : -1, outer ? 0.55 : 0.6)});
    }
    return JoinSkinParts(back) + JoinSkinParts(front);
  }

  Drawing Tail() const {
    const Body::Tail& t = *body.tail;
    Tone dark = Shade(f.tail, 0.45);
    Paint fill = Linear(0, -84, 0, 0, {{0, Mix(f.tail, dark, 0.6)}, {0.5, f.tail}, {1, Light(f.tail, 0.35)}});
    const Move& swing = pose[Part::Tail];
    Points line = BendTail(t.line, swing);
    auto width = [&](double u) {
      return u < 0.5 ? t.hip + (t.middle - t.hip) * u * 2 : t.middle + (t.tip - t.middle) * (u * 2 - 1);
    };
    Drawing scales;
    constexpr double across[] = {0, 0, 40, -30, 30, -26, 22, -14, 14, 0};
    std::vector<CurvePoint> points = SampleCurve(line, 9);
    for (size_t i = 0; i < std::size(across); i++) {
      auto [at, along] = points[i];
      if (across[i] != 0)
        scales += Line(SvgText("M", at.x - along.y * across[i] * 0.3 - 3, at.y + along.x * across[i] * 0.3, "q4 6 9 0"),
                       dark, 3)
                      .Faded(0.6);
    }
    // Moves the fin to the end of the bent tail.
    Vec2 end = line.back(), was = t.line.back();
    Move fin = pose[Part::TailFin];
    fin.turn += swing.turn + swing.bend, fin.x += end.x - was.x, fin.y += end.y - was.y;
    auto placeFin = [&](const Drawing& drawing) { return Moved(drawing, fin, t.finPivot); };
    return JoinSkinParts({{t.fin, fill, Line(t.folds, dark, 3.4).Faded(0.6), placeFin},
                          {Tentacle(line, width, {.steps = 12}), fill, scales}});
  }

  Drawing Freckles() const {
    if (body.tail) return {};
    Drawing freckles;
    if (body.pointed) {
      for (auto [x, y, r] : {std::array{-27., -164., 7.}, {-12, -182, 4.6}, {-40, -148, 4.2}})
        freckles +=
            Path(SvgText("M", x, y - r * 1.3, "l", r, r * 1.3, -r, r * 1.3, -r, -r * 1.3, "Z"), skin.dark).Faded(0.5);
    } else {
      for (auto [x, y, r] : {std::array{-54., -160., 9.}, {-32, -180, 5.5}, {-62, -134, 5}})
        freckles += Ellipse(x, y, r, r * 1.08, "none", skin.dark, r * 0.42).Faded(0.5);
    }
    return freckles;
  }

  // The head: fins and skull, without an outline between them, then hair, face and hat.
  Drawing Head() const {
    Paint skull = Linear(0, -210, 0, -74, {{0, Mix(skin.dark, skin.tone, 0.35)}, {1, skin.dark}});
    Paint lit = Radial(34, -176, 125, {{0, skin.light}, {0.55, skin.tone}, {1, Mix(skin.tone, skin.dark, 0.28)}});
    Paint finFill =
        Linear(0, -198, 0, -136, {{0, Mix(skin.tone, skin.light, 0.35)}, {1, Mix(skin.tone, skin.dark, 0.6)}});
    Tone shine = Mix(skin.light, white, 0.65);
    Drawing details = Path(body.lit, lit);
    if (body.pointed)
      details += Ellipse(18, -112, 42, 34,
                         BoxRadial(0.5, 0.5, 0.5, {{0, Mix(skin.light, white, 0.2), 0.55}, {1, skin.light, 0}}));
    details += Line(body.rim, Mix(skin.light, "#b8f4ff", 0.6), 4).Faded(0.6) + Freckles() +
               Line(body.shine, shine, 7.5).Faded(0.85) + Circle(body.dot.x, body.dot.y, 3.8, shine).Faded(0.85);
    std::vector<SkinPart> parts;
    for (const Body::Fin& fin : body.fins)
      parts.push_back({fin.path, finFill, Line(fin.folds, skin.deep, 3.2).Faded(0.5),
                       [&](const Drawing& drawing) { return Moved(drawing, pose[fin.part], fin.pivot); }});
    parts.push_back({body.head, skull, details});
    Drawing face = Moved(DrawFace(f, body.face, pose) + f.face, pose[Part::Face], {13, -110});
    return Moved(JoinSkinParts(parts) + f.hair + face + Worn(f.hat, Part::Hat, body.hat), pose[Part::Head], neck);
  }

  // An arm: upper arm, forearm and hand, then sleeve and glove. The prop is behind the fingers.
  Drawing Arm(const ArmPose& arm, Vec2 shoulder, const Drawing& prop) const {
    double top = body.pointed ? 17 : 25, elbow = body.pointed ? 13 : 20;
    double upper = body.pointed ? 30 : 36, lower = body.pointed ? 25 : 38;
    Paint fill = Linear(0, -10, 0, 60, {{0, Mix(skin.tone, skin.dark, 0.3)}, {1, Mix(skin.tone, skin.light, 0.3)}});
    std::string upperPath = Tentacle({{0, 0}, {0, float(upper / 2)}, {0, float(upper)}}, top, elbow, {4, false}) +
                            CirclePath(0, 0, top / 2);
    std::vector<std::string> lowerPaths;
    Drawing dots;
    Vec2 hand{0, float(lower + 9)};
    if (body.pointed) {  // a squid's leaf-shaped hand
      auto y = [&](double more) { return lower + more; };
      lowerPaths = {
          Tentacle({{0, 0}, {0, float(lower / 2)}, {0, float(lower)}}, elbow, 10, {4}) + CirclePath(0, 0, elbow / 2),
          SvgText("M0", y(-6), "C15", y(-2), 18, y(14), 0, y(37), "C-18", y(14), -15, y(-2), 0, y(-6), "Z")};
      for (auto [down, r] : {std::pair{5., 3.4}, {14, 3}, {22, 2.2}})
        dots += Circle(0, y(down), r, Mix(skin.tone, "#fff0dc", 0.7));
    } else {  // an octopus's curled arm tip
      Points line{{0, 0}, {1, float(lower * 0.4)}, {0, float(lower * 0.8)}, {9, float(lower + 8)}, {20, float(lower)}};
      lowerPaths = {Tentacle(line, elbow, 11, {9}) + CirclePath(0, 0, elbow / 2)};
      hand = {4, float(lower + 3)};
      dots = Suckers(skin.tone, line, elbow, 11, -1, 0.3);
    }
    auto atShoulder = [&](const Drawing& d) { return d.At(shoulder.x, shoulder.y, arm.shoulder); };
    auto atElbow = [&](const Drawing& d) { return d.At(0, upper, arm.elbow); };
    auto inHand = [&](const Drawing& d) { return atShoulder(atElbow(d.At(hand.x, hand.y, arm.hold))); };
    Drawing lowerLines, lowerFills;
    for (const std::string& path : lowerPaths)
      lowerLines += Path(path, ink, ink, outline), lowerFills += Path(path, fill);
    return inHand(prop) + atShoulder(Path(upperPath, ink, ink, outline) + atElbow(lowerLines)) +
           atShoulder(Path(upperPath, fill) + atElbow(lowerFills + dots) + Sleeve(top, upper)) + inHand(f.glove);
  }

  Drawing Sleeve(double armWidth, double length) const {
    if (f.sleeve.cloth.None()) return {};
    double w = armWidth + 5;
    std::string path =
        Tentacle({{0, -1}, {0, float(length * 0.5)}, {0, float(length * 0.78)}}, w - 1, w + 4, {4, false}) +
        CirclePath(0, -1, w / 2 - 0.5);
    Drawing sleeve = Path(path, ink, ink, 9) + Path(path, f.sleeve.cloth);
    if (!f.sleeve.cuff.None())
      sleeve += Line(SvgText("M", -w / 2 - 1, length * 0.66, "L", w / 2 + 1, length * 0.66), f.sleeve.cuff, 4);
    return sleeve;
  }

  const Fighter& f;
  Pose pose;
  const Body& body;
  Skin skin;
};

}  // namespace

Drawing Draw(const Fighter& fighter, const Pose& pose) { return Figure(fighter, pose).Draw(); }
