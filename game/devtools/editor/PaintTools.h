#pragma once
#include <vector>

#include "engine/input/InputEvent.h"
#include "game/map/grid/Point.h"

class ScriptableTile;
class TileMap;

// A drawing tool of the map editor, which changes tiles where the pointer is pressed. Its caller first asks for the
// region that would be painted, which can also be shown as a preview, and then reports what the pointer does there. All
// changes from a press to its release are undone as one step. With a null tile the tools clear cells, except Fill,
// which then does nothing.
class ScriptableTool {
public:
    virtual ~ScriptableTool() = default;

    virtual const char* Name() const = 0;
    virtual engine::Key Shortcut() const { return engine::Key::None; }
    virtual const char* Description() const { return ""; }

    virtual void OnClickDown(Point point, const ScriptableTile* tile, TileMap* map);
    // Called for each cell over which the pointer is held.
    virtual void OnClick(Point point, const ScriptableTile* tile, TileMap* map) = 0;
    virtual void OnClickUp(Point point, const ScriptableTile* tile, TileMap* map);
    // The cells that the tool would paint. Some of them may lie off the map.
    virtual const std::vector<Point>& GetRegion(Point point, const ScriptableTile* tile, TileMap* map);

protected:
    void Paint(const ScriptableTile* tile, TileMap& map) const;  // paints `region`

    std::vector<Point> region;
};

class Pencil : public ScriptableTool {
public:
    const char* Name() const override { return "Pencil"; }
    engine::Key Shortcut() const override { return engine::Key::P; }
    const char* Description() const override { return "The simplest brush"; }
    void OnClickDown(Point point, const ScriptableTile* tile, TileMap* map) override { OnClick(point, tile, map); }
    void OnClick(Point point, const ScriptableTile* tile, TileMap* map) override;
};

class Brush : public ScriptableTool {
public:
    enum class BrushShape { Square, Circle };

    const char* Name() const override { return "Brush"; }
    engine::Key Shortcut() const override { return engine::Key::B; }
    const char* Description() const override { return "A simple brush"; }
    void OnClickDown(Point point, const ScriptableTile* tile, TileMap* map) override { OnClick(point, tile, map); }
    void OnClick(Point point, const ScriptableTile* tile, TileMap* map) override;
    const std::vector<Point>& GetRegion(Point point, const ScriptableTile* tile, TileMap* map) override;

    int32_t radius = 1;  // 1 to 64; 1 is a single cell
    BrushShape shape = BrushShape::Square;
};

class Eraser : public Brush {
public:
    const char* Name() const override { return "Eraser"; }
    engine::Key Shortcut() const override { return engine::Key::E; }
    const char* Description() const override { return "Sets the painted tile to nothing"; }
    void OnClick(Point point, const ScriptableTile*, TileMap* map) override { Brush::OnClick(point, nullptr, map); }
};

// Fills the cell below the pointer, and all cells with the same tile that are connected with it by their sides.
class Fill : public ScriptableTool {
public:
    const char* Name() const override { return "Fill"; }
    engine::Key Shortcut() const override { return engine::Key::F; }
    const char* Description() const override { return "A flood fill tool"; }
    void OnClickDown(Point point, const ScriptableTile* tile, TileMap* map) override;
    void OnClick(Point, const ScriptableTile*, TileMap*) override {}
    void OnClickUp(Point point, const ScriptableTile* tile, TileMap* map) override;
    const std::vector<Point>& GetRegion(Point point, const ScriptableTile* tile, TileMap* map) override;
};

// Changes nothing itself: the editor takes the tile of the cell for the next strokes.
class TilePicker : public ScriptableTool {
public:
    const char* Name() const override { return "TilePicker"; }
    engine::Key Shortcut() const override { return engine::Key::T; }
    const char* Description() const override { return "Sets the primary tile to whatever you click"; }
    void OnClickDown(Point, const ScriptableTile*, TileMap*) override {}
    void OnClick(Point, const ScriptableTile*, TileMap*) override {}
    void OnClickUp(Point, const ScriptableTile*, TileMap*) override {}
};

// A shape that reaches from where the pointer was pressed to where it is released.
class CustomShape : public ScriptableTool {
public:
    void OnClickDown(Point point, const ScriptableTile* tile, TileMap* map) override;
    void OnClick(Point point, const ScriptableTile* tile, TileMap* map) override;
    void OnClickUp(Point point, const ScriptableTile* tile, TileMap* map) override;
    const std::vector<Point>& GetRegion(Point point, const ScriptableTile* tile, TileMap* map) override;

protected:
    virtual void Draw() = 0;  // fills the region

    Point start, end;
};

class Line : public CustomShape {
public:
    const char* Name() const override { return "Line"; }
    engine::Key Shortcut() const override { return engine::Key::L; }
    const char* Description() const override { return "Draws a line"; }
    static std::vector<Point> Between(Point start, Point end);  // including both ends

protected:
    void Draw() override { region = Between(start, end); }
};

class FilledShape : public CustomShape {
public:
    bool filled = true;
};

class Rectangle : public FilledShape {
public:
    const char* Name() const override { return "Rectangle"; }
    engine::Key Shortcut() const override { return engine::Key::G; }
    const char* Description() const override { return "Draws a rectangle"; }

protected:
    void Draw() override;
};

class Ellipse : public FilledShape {
public:
    const char* Name() const override { return "Ellipse"; }
    engine::Key Shortcut() const override { return engine::Key::W; }
    const char* Description() const override { return "Draws an ellipse"; }

protected:
    void Draw() override;

private:
    void DrawQuadrants(Point middle, Point reach);
};
