using SkiaSharp;

namespace Corvane.Gui.Trade;

/// <summary>The line from the pier to the island of a flying plane, with the plane on it.</summary>
sealed class PlaneRoute
{
    readonly ShapeImage _line = new() { TakesPointers = false };
    readonly UIPrefabView _plane = new();

    /// <summary>What the route shows now. It is drawn only if something has changed.</summary>
    (string Model, Vector2 Pier, Vector2 Island, int HalfPercent) _shown;

    /// <summary>The model on the route, and its angle for <see cref="HydroplanePierView.Build"/>.</summary>
    (string Model, float Angle) _pose;

    public PlaneRoute(HydroplanScreen screen) => screen.Routes.Add(_line, _plane.Sized(200, 160).On(Anchor.BottomLeft));

    public bool IsShown { set => _line.Object.Active = _plane.Object.Active = value; }

    /// <summary>Draws the route. Positions are in UI units from the lower left corner of the screen.</summary>
    /// <param name="done">The fraction of the flight's time that has passed. The plane reaches the island after half of the time, and then flies back.</param>
    public void Show(string model, Vector2 pier, Vector2 island, float done)
    {
        var shown = (model, pier, island, (int)(done * 200));
        if (shown == _shown)
            return;
        _shown = shown;
        bool isOut = done < .5f;
        // The plane never covers the ends of the route.
        float progress = Math.Clamp(isOut ? done * 2 : 2 - done * 2, .1f, .9f);
        // The shape begins at the upper left corner of the area between both ends.
        var corner = new Vector2(MathF.Min(pier.X, island.X), MathF.Max(pier.Y, island.Y));
        SKPoint Below(Vector2 point) => new(point.X - corner.X, corner.Y - point.Y);
        var line = new TrailShape([Below(pier), Below(island)], progress);
        _line.Shape = line;
        // The line needs some space even if it is almost vertical or horizontal.
        _line.Sized(MathF.Max(20, MathF.Abs(pier.X - island.X)), MathF.Max(20, MathF.Abs(pier.Y - island.Y)))
            .In(Anchor.BottomLeft, new(corner.X, 0, 0, MathF.Min(pier.Y, island.Y)));
        var (place, _) = line.At(progress);
        _plane.Rect.Position = new(corner.X + place.X, corner.Y - place.Y + 30);
        Turn(model, isOut, isIslandLeft: island.X < pier.X);
    }

    /// <summary>Shows the plane from behind on the way to the island, and from the front on the way back.</summary>
    void Turn(string model, bool isOut, bool isIslandLeft)
    {
        bool looksLeft = isOut == isIslandLeft;
        float angle = looksLeft ? 40 : 140;
        var pose = (model, isOut ? -angle : angle);
        if (_pose == pose)
            return;
        _pose = pose;
        _plane.Set(() => HydroplanePierView.Build(model, pose.Item2));
    }
}
