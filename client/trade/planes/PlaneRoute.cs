using SkiaSharp;

namespace Corvane.Gui.Trade;

/// <summary>The line from the pier to the island of a flying plane, with the plane on it.</summary>
sealed class PlaneRoute
{
    /// <summary>The number of steps in which the plane moves during a flight, so that the line isn't drawn again every second.</summary>
    const int Steps = 200;

    readonly ShapeImage _line = new() { TakesPointers = false };
    readonly PlaneModelView _plane = new();

    (int PlaneId, Vector2 Pier, Vector2 Island, int Step) _shown;

    /// <summary>The plane that was loaded last, and its angle for <see cref="PlaneModelView.Show"/>.</summary>
    (int PlaneId, float Angle) _pose;

    public PlaneRoute(HydroplanScreen screen) => screen.Routes.Add(_line, _plane.Sized(200, 160).On(Anchor.BottomLeft));

    public bool IsShown { get => _line.Object.Active; set => _line.Object.Active = _plane.Object.Active = value; }

    /// <summary>Updates the route. Positions are in UI units from the lower left corner of the screen.</summary>
    /// <param name="done">The fraction of the flight's time that has passed. The plane reaches the island after half of the time, and then flies back.</param>
    public void Show(int planeId, Vector2 pier, Vector2 island, float done)
    {
        var shown = (planeId, pier, island, (int)(done * Steps));
        if (shown == _shown)
            return;
        _shown = shown;
        bool isOutbound = done < .5f;
        float distance = isOutbound ? done * 2 : 2 - done * 2;
        // The plane is a little above the line, and never covers its ends.
        _plane.Rect.Position = DrawLine(pier, island, Math.Clamp(distance, .1f, .9f)) + new Vector2(0, 30);
        Turn(planeId, isOutbound, isIslandLeft: island.X < pier.X);
    }

    /// <summary>Draws the line. The part from the pier to the plane is highlighted.</summary>
    /// <param name="distance">The distance of the plane from the pier, as a fraction of the line's length.</param>
    /// <returns>The position of the plane on the line.</returns>
    Vector2 DrawLine(Vector2 pier, Vector2 island, float distance)
    {
        Vector2 min = Vector2.Min(pier, island), max = Vector2.Max(pier, island);
        // The points of a shape are counted from its upper left corner, with y downwards.
        SKPoint InShape(Vector2 point) => new(point.X - min.X, max.Y - point.Y);
        var line = new TrailShape([InShape(pier), InShape(island)], distance);
        _line.Shape = line;
        // The line needs some space even if it is almost vertical or horizontal.
        var size = Vector2.Max(max - min, new(20));
        _line.Sized(size.X, size.Y).In(Anchor.BottomLeft, new(min.X, 0, 0, min.Y));
        var (place, _) = line.At(distance);
        return new(min.X + place.X, max.Y - place.Y);
    }

    /// <summary>Shows the plane from behind on the way to the island, and from the front on the way back.</summary>
    void Turn(int planeId, bool isOutbound, bool isIslandLeft)
    {
        bool isFlyingLeft = isOutbound == isIslandLeft;
        float angle = (isFlyingLeft ? 40 : 140) * (isOutbound ? -1 : 1);
        if (_pose == (planeId, angle))
            return;
        _pose = (planeId, angle);
        _plane.Show(planeId, angle);
    }
}
