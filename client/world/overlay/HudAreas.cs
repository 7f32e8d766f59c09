using Corvane.Gui.Shell;

namespace Corvane.World;

/// <summary>Finds the areas that the HUD covers, from which <see cref="SignLayout"/> keeps signs away.</summary>
/// <param name="rect">The rectangle of the canvas with the signs. All areas are in its UI units, relative to its centre.</param>
sealed class HudAreas(UIRect rect)
{
    /// <summary>How far small marks on signs, such as a check mark, extend beyond them, in UI units. They may overlap other signs, but not the HUD.</summary>
    const float Mark = 14;

    /// <summary>The row of counters at the top, including its gaps, and then the areas of the main screen. At edges, they extend beyond the window.</summary>
    public List<RectF> Groups { get; } = [];

    /// <summary>The row of counters at the top, which is the first of the <see cref="Groups"/>. Null if the HUD hasn't been visible yet.</summary>
    public RectF? TopRow => Groups is [var row, ..] ? row : null;

    /// <summary>The single buttons and counters in these areas. Signs may appear in the gaps between them.</summary>
    public List<RectF> Buttons { get; } = [];

    /// <summary>The main screen, or null while it hides its HUD.</summary>
    static MainScreen? VisibleHud => MainScreen.Instance is { Quests.Object.Active: true } main ? main : null;

    /// <summary>Updates <see cref="Groups"/>, and returns whether they have changed. While the HUD is hidden, the last areas are kept.</summary>
    public bool UpdateGroups()
    {
        if (VisibleHud is not { } hud)
            return false;
        const float topRow = WorldUIAnchor.Top + SignLayout.Gap;
        var window = rect.Local;
        bool hasChanged = SetGroup(0, window with { Y = window.Top - topRow, Height = topRow });
        for (int i = 0; i < hud.Areas.Length; i++)
            // An area without content becomes a point in the corner, where no sign is.
            hasChanged |= SetGroup(i + 1, FindArea(hud.Areas[i].Rect)?.Grow(Mark) ?? new(window.Right, window.Top, 0, 0));
        return hasChanged;
    }

    /// <summary>Updates <see cref="Buttons"/>. While the HUD is hidden, the last areas are kept.</summary>
    public void UpdateButtons()
    {
        if (VisibleHud is not { } hud)
            return;
        Buttons.Clear();
        foreach (var area in hud.Areas)
            for (int i = 0; i < area.Children.Count; i++)
                if (area.Children[i] is { Active: true, HasRect: true } button && FindArea(button.Rect) is { } covered)
                    Buttons.Add(covered);
    }

    /// <summary>Returns the area that a part of the HUD covers. Null if the part has no size.</summary>
    RectF? FindArea(UIRect part) =>
        part is { Width: > 0, Height: > 0 } && rect.FromScreen(part.ScreenAt(0, 0), out var min) && rect.FromScreen(part.ScreenAt(1, 1), out var max)
            ? RectF.FromCorners(min, max)
            : null;

    /// <summary>Stores an area in <see cref="Groups"/>, and returns whether it has changed.</summary>
    bool SetGroup(int index, RectF area)
    {
        // Small changes are ignored, since counters grow a little when something is added.
        const float SmallChange = 10;
        area = ExtendBeyondEdges(area);
        if (index == Groups.Count)
            Groups.Add(default);
        var before = Groups[index];
        if (Vector2.DistanceSquared(area.Min, before.Min) + Vector2.DistanceSquared(area.Max, before.Max) < SmallChange * SmallChange)
            return false;
        Groups[index] = area;
        return true;
    }

    /// <summary>Extends an area that is near an edge of the window far beyond this edge, so that signs are moved towards the centre instead.</summary>
    RectF ExtendBeyondEdges(RectF area)
    {
        // Between an edge and an area that is nearer than this, there is too little space for a sign. At the top, the row of counters takes half of it.
        const float Near = 60, NearTop = 230, Far = 2000;
        var window = rect.Local;
        float left = area.X < window.X + Near ? Far : 0, right = area.Right > window.Right - Near ? Far : 0;
        float below = area.Y < window.Y + Near ? Far : 0, above = area.Top > window.Top - NearTop ? Far : 0;
        return RectF.FromCorners(area.Min - new Vector2(left, below), area.Max + new Vector2(right, above));
    }
}
