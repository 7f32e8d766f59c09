using Corvane.Kit;
using SkiaSharp;

namespace Corvane.Gui.Trade;

/// <summary>The line from the pier to the island of a flying plane, with the plane on it.</summary>
sealed class PlaneRoute
{
    readonly ShapeImage _line = new() { TakesPointers = false };
    readonly UIPrefabView _plane = new();

    /// <summary>The direction in which the plane looks, in degrees. See <see cref="HydroplanePierView.Build"/>.</summary>
    float _turn;

    public PlaneRoute(HydroplanScreen screen)
    {
        screen.AddRoute(_line);
        screen.AddRoute(_plane.Sized(200, 160).On(Anchor.BottomLeft));
    }

    public bool IsShown { set => _line.Object.Active = _plane.Object.Active = value; }

    /// <summary>Draws the route. Positions are in UI units from the lower left corner of the screen.</summary>
    /// <param name="progress">The place of the plane: 0 is the pier, 1 the island.</param>
    /// <param name="isOut">Whether the plane is still on its way to the island.</param>
    public void Show(string model, Vector2 pier, Vector2 island, float progress, bool isOut)
    {
        // The shape begins at the upper left corner of the area between both ends.
        var corner = new Vector2(MathF.Min(pier.X, island.X), MathF.Max(pier.Y, island.Y));
        SKPoint Below(Vector2 point) => new(point.X - corner.X, corner.Y - point.Y);
        var line = new TrailShape([Below(pier), Below(island)], progress);
        _line.Shape = line;
        _line.Sized(MathF.Max(20, MathF.Abs(pier.X - island.X)), MathF.Max(20, MathF.Abs(pier.Y - island.Y)))
            .In(Anchor.BottomLeft, new(corner.X, 0, 0, MathF.Min(pier.Y, island.Y)));
        var (place, _) = line.At(progress);
        _plane.Rect.Position = new(corner.X + place.X, corner.Y - place.Y + 30);
        Turn(model, isOut, looksLeft: island.X < pier.X == isOut);
    }

    /// <summary>Shows the plane from behind on the way to the island, and from the front on the way back.</summary>
    void Turn(string model, bool isOut, bool looksLeft)
    {
        float turn = (isOut, looksLeft) switch { (true, true) => -40, (true, false) => -140, (false, true) => 40, _ => 140 };
        if (_turn == turn)
            return;
        _turn = turn;
        _plane.Set(() => HydroplanePierView.Build(model, turn));
    }
}
