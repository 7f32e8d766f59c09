using Corvane.Gui.Shell;

namespace Corvane.World;

/// <summary>Finds the areas that the HUD covers, from which <see cref="SignLayout"/> keeps signs away.</summary>
/// <param name="rect">The rectangle of the canvas with the signs. All areas are relative to its centre.</param>
sealed class HudAreas(UIRect rect)
{
    /// <summary>How far small marks on signs, such as a check mark, extend beyond them, in UI units. They may overlap other signs, but not the HUD.</summary>
    const float Mark = 14;

    /// <summary>The minimum gap for signs between the HUD and an edge of the window, in UI units. <see cref="TopHeight"/> applies to the upper edge.</summary>
    const float EdgeWidth = 60, TopHeight = 230;

    /// <summary>The groups of HUD elements, such as the row of counters at the top. Those at an edge of the window are extended beyond it.</summary>
    public List<RectF> Counters { get; } = [];

    /// <summary>The single HUD elements. Signs may appear in the gaps between them.</summary>
    public List<RectF> Buttons { get; } = [];

    /// <summary>Updates the areas that the HUD covers, and returns whether they have changed. While the HUD is hidden, the last areas are kept.</summary>
    public bool UpdateCounters()
    {
        if (MainScreen.Instance is not { Quests.Object.Active: true } main)
            return false;
        var canvas = rect.Local;
        // The first area is the row of counters at the top, including the gaps between them.
        bool hasChanged = SetCounter(0, canvas, canvas.Min with { Y = canvas.Top - WorldUIAnchor.Top - SignLayout.Gap }, canvas.Max);
        for (int i = 0; i < main.Areas.Count; i++)
        {
            var area = FindArea(main.Areas[i].Rect)?.Grow(Mark);
            // An area without content becomes a point in the corner, where no sign is.
            hasChanged |= SetCounter(i + 1, canvas, area?.Min ?? canvas.Max, area?.Max ?? canvas.Max);
        }
        return hasChanged;
    }

    /// <summary>Updates the areas of the individual HUD elements. Signs may appear in the gaps between them.</summary>
    public void UpdateButtons()
    {
        if (MainScreen.Instance is not { Quests.Object.Active: true } main)
            return;
        var middle = rect.Local.Center;
        Buttons.Clear();
        foreach (var area in main.Areas)
            for (int i = 0; i < area.Children.Count; i++)
                if (area.Children[i] is { Active: true, HasRect: true } button && FindArea(button.Rect) is { } covered)
                    Buttons.Add(covered with { X = covered.X - middle.X, Y = covered.Y - middle.Y });
    }

    /// <summary>Returns the area of this canvas that an object of another canvas covers. Null if the object has no size.</summary>
    RectF? FindArea(UIRect part) =>
        part is { Width: > 0, Height: > 0 } && rect.FromScreen(part.ScreenAt(0, 0), out var min) && rect.FromScreen(part.ScreenAt(1, 1), out var max)
            ? RectF.FromCorners(min, max)
            : null;

    /// <summary>Stores an area that the HUD covers, and returns whether it has changed.</summary>
    bool SetCounter(int index, RectF canvas, Vector2 min, Vector2 max)
    {
        // Small changes are ignored, since counters grow a little when something is added.
        const float SmallChange = 10;
        // Areas at an edge of the window are extended beyond it, so that signs are moved towards the centre.
        const float Far = 2000;
        if (min.X < canvas.X + EdgeWidth)
            min.X -= Far;
        if (min.Y < canvas.Y + EdgeWidth)
            min.Y -= Far;
        if (max.X > canvas.Right - EdgeWidth)
            max.X += Far;
        if (max.Y > canvas.Top - TopHeight)
            max.Y += Far;
        var covered = RectF.FromCorners(min - canvas.Center, max - canvas.Center);
        while (index >= Counters.Count)
            Counters.Add(default);
        var before = Counters[index];
        if (Vector2.DistanceSquared(covered.Min, before.Min) + Vector2.DistanceSquared(covered.Max, before.Max) < SmallChange * SmallChange)
            return false;
        Counters[index] = covered;
        return true;
    }
}
