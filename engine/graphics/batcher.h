// The painter on OpenGL ES 2. Gathers triangles into batches, each one call: one texture, one program, one clip.
// A triangle joins an earlier batch of its kind when it overlaps nothing that was drawn since.
#pragma once
#include <bitset>
#include <memory>
#include <vector>

#include "engine/graphics/painter.h"
#include "engine/graphics/shaders.h"

class RenderTexture;

struct DrawFigures {  // of the last frame, for the inspector
  int calls = 0, vertices = 0;
  float milliseconds = 0;  // of our own work
};
inline DrawFigures drawFigures;

class Batcher : public Painter {
public:
  Batcher();
  ~Batcher() override;

  // Everything between Begin and End lands on the screen, or in `target`. `view` leads from the square -1 to 1 that
  // fills it into the world.
  void Begin(const Placement& view, Vec2 pixels, const RenderTexture* target, const Color* clear);
  void End();
  void KeepBehind();  // see drawing.h
  void Tidy();        // ends what somebody began and, by an error, did not end: clips, masks, materials

  void Quad(const Placement& place, const Box& box, const Picture& picture, Color tint, float flash) override;
  void NineSlice(const Placement& place, const Box& box, const Picture& picture, Color tint) override;
  void Mesh(const Texture& texture, std::span<const Vertex> vertices, std::span<const uint16_t> indices) override;
  void Use(const Material* next) override { material = next; }
  void PushClip(const Placement& place, const Box& box) override;
  void BeginMask() override;
  void EndMask() override;
  void PopClip() override;
  Box Visible() const override { return clips.back().limit; }
  float PixelsPerUnit() const override { return pixelsPerUnit; }

  int calls = 0, vertexCount = 0;  // since the start

private:
  static constexpr size_t mostVertices = 65536;  // what an index can tell apart
  static constexpr int grid = 16;                // cells across the picture, to find out what overlaps
  using Cells = std::bitset<grid * grid>;

  struct Kind {  // what all triangles of one call have in common
    uint32_t texture = 0;
    Program program = Program::Tinted;
    uint8_t scissor = 0;  // number of a box in `scissors`, 0 for none
    uint8_t inside = 0;   // shows only where the stencil has this value; 0: everywhere
    uint8_t writes = 0;   // is a mask: leaves this value where it is opaque, and no colour
    bool live = false;    // a camera draws that texture anew
    bool operator==(const Kind&) const = default;
  };
  struct Batch {
    Kind kind;
    std::vector<uint16_t> indices;
    std::vector<Box> added;  // around what was drawn into it and isn't in `cells` yet
    Cells cells;             // that it touches
  };
  struct Clip {
    Box limit;            // in the world
    uint8_t scissor = 0;  // of that limit, given a number when something crosses it
    uint8_t inside = 0, writes = 0;
    bool cuts = false;  // more than the screen itself does
  };

  struct Paint {  // of a whole picture: its colours at the lower and upper edge
    uint32_t low, high;
    uint8_t flash;
    Color lowColor, highColor;
    float glow = 0;
    uint32_t At(float share) const;
  };
  Paint Mix(Color tint, float flash) const;
  void Share(const Placement& place, const Box& box, const Picture& picture, const Box& share, const Paint& paint);
  void Add(const Placement& place, const Box& box, Vec2 uvMin, Vec2 uvMax, const Texture& page, uint32_t low,
           uint32_t high, uint8_t flash);
  Program ProgramFor(uint32_t low, uint32_t high, uint8_t flash, const Box& bounds) const;
  bool Sees(const Box& bounds) const { return clips.back().limit.Touches(bounds); }
  Kind KindFor(const Texture& texture, Program program, const Box& bounds);
  uint8_t ScissorOf(Clip& clip);  // its number; may draw what is there already, as numbers are few
  Batch& BatchFor(const Kind& kind, const Box& bounds);
  Batch& NewBatch(const Kind& kind);
  Vertex* Room(size_t count);  // for so many vertices; may draw what is there already
  bool Overlaps(Batch& batch, const Cells& cells);
  Cells CellsOf(const Box& bounds) const;
  void Flush();
  void DrawBatches(size_t from, size_t to);
  void Apply(const Kind& kind);
  void DrawOn(const RenderTexture* next, const Color* clear);

  // For computers without a graphics card: batcher_ground.cpp says how it works.
  struct Part {  // what one call of BatchFor brought
    Kind kind;
    uint32_t end;          // of its vertices
    uint32_t corners = 0;  // a number for their order
    bool operator==(const Part&) const = default;
  };
  struct Ground {
    size_t parts = 0;                      // so many stand on the sheet, or will with the next picture
    bool drawn = false;                    // they do
    size_t steady = SIZE_MAX, looked = 0;  // so many stood still, in so many pictures
    std::unique_ptr<RenderTexture> sheet;

    // The last picture
    Placement view;
    Vec2 pixels;
    Color clear;
    uint32_t textures = 0;
    std::vector<Part> seenParts;
    std::vector<Vertex> seenVertices;
    std::vector<Box> seenScissors;
  };
  struct Kept {  // what stands behind a sheet that covers it
    std::unique_ptr<Texture> picture;
    uint64_t frame = 0;  // when it was asked for last ...
    int pictures = 0;    // ... and in how many pictures on end
    Vec2 pixels;         // of the last of them
  };
  void LayDown(const Texture& picture);  // over the whole screen, in place of what was there
  void LaySheet();                       // that of the masks, if there is one
  size_t LayGround();                    // how many batches it stands for
  size_t PartsAsBefore() const;
  void Remember();
  bool GrowGround(size_t same);  // now and then, by what stood still since; true when it did
  bool IsWorthIt(size_t parts) const;
  void DrawGround();

  Ground ground;
  Kept kept;
  bool wholeScreen = false;  // this pass draws all of it
  bool grounds = false;      // this pass may begin with it
  Color clearColor;          // of this pass
  std::vector<Part> parts;   // since its start
  size_t sealed = 0;         // batches that take nothing more: they belong to the ground

  Shaders shaders;
  std::unique_ptr<Vertex[]> vertices;
  size_t used = 0;
  std::vector<Batch> batches;  // the first `open` are in use; the rest keep their memory
  size_t open = 0;

  const Material* material = nullptr;
  std::vector<Clip> clips;
  std::vector<Box> scissors;
  uint8_t lastMask = 0;
  bool stencilClean = false;

  // The screen has no stencil: from the first mask on, a pass is drawn on a sheet of its own that is laid over the
  // rest.
  const RenderTexture* target = nullptr;  // null: the screen
  std::unique_ptr<RenderTexture> sheet;

  Placement view, toScreen;  // toScreen: from the world to -1 ... 1
  Vec2 pixels;
  float pixelsPerUnit = 1;
  Box seen;
};
