using Corvane.Gui.Shell;

namespace Corvane.World;

/// <summary>Finds the areas that the HUD covers, so that <see cref="SignCrowd"/> can move signs away from them.</summary>
/// <remarks>While the HUD is hidden, all areas stay as they were.</remarks>
/// <param name="rect">The rectangle of the canvas with the signs. All areas are in its UI units, relative to its centre.</param>
sealed class HudAreas(UIRect rect)
{
    /// <summary>The row of counters at the top of the window, including the gaps between them. Null if the HUD hasn't been visible yet.</summary>
    public RectF? TopRow { get; private set; }

    /// <summary>The other groups of buttons and counters, including the gaps in a group. A group near an edge of the window extends far beyond it.</summary>
    public List<RectF> Groups { get; } = [];

    /// <summary>The single buttons and counters of these groups. A sign that can't leave a group stays visible in the gaps between them.</summary>
    public List<RectF> Buttons { get; } = [];

    /// <summary>The main screen, or null while it hides its HUD.</summary>
    static MainScreen? VisibleHud => MainScreen.Instance is { Quests.Object.Active: true } main ? main : null;

    /// <summary>Updates the <see cref="TopRow"/> and the <see cref="Groups"/>, and returns whether they have changed.</summary>
    public bool UpdateGroups()
    {
        if (VisibleHud is not { } hud)
            return false;
        const float rowHeight = WorldUIAnchor.Top + SignLayout.Gap;
        var window = rect.Local;
        var row = CloseGaps(window with { Y = window.Top - rowHeight, Height = rowHeight });
        bool hasChanged = TopRow is not { } before || !AreSimilar(row, before);
        if (hasChanged)
            TopRow = row;
        while (Groups.Count < hud.Areas.Length)
            Groups.Add(default);
        for (int i = 0; i < Groups.Count; i++)
        {
            var group = FindGroup(hud.Areas[i].Rect);
            if (AreSimilar(group, Groups[i]))
                continue;
            Groups[i] = group;
            hasChanged = true;
        }
        return hasChanged;
    }

    /// <summary>Updates the <see cref="Buttons"/>.</summary>
    public void UpdateButtons()
    {
        if (VisibleHud is not { } hud)
            return;
        Buttons.Clear();
        foreach (var area in hud.Areas)
            foreach (var child in area.Children)
                if (child is { Active: true, HasRect: true } && child.Rect.GetAreaOn(rect) is { } button)
                    Buttons.Add(button);
    }

    /// <summary>Returns whether two areas differ by less than 10 units. Counters grow a little when something is added, which must not move signs.</summary>
    static bool AreSimilar(RectF a, RectF b) => Vector2.DistanceSquared(a.Min, b.Min) + Vector2.DistanceSquared(a.Max, b.Max) < 10 * 10;

    RectF FindGroup(UIRect group)
    {
        // Signs have small marks, such as a check mark, which extend this far beyond them. The marks may overlap other signs, but not the HUD.
        const float mark = 14;
        var window = rect.Local;
        // A group without content becomes a point in the corner, where no sign is.
        return CloseGaps(group.GetAreaOn(rect)?.Grow(mark) ?? new(window.Right, window.Top, 0, 0));
    }

    /// <summary>Extends an area far beyond the edges of the window that are near. Otherwise, signs would move into the narrow gaps there.</summary>
    RectF CloseGaps(RectF area)
    {
        // The gap at the top also contains the row of counters.
        const float narrow = 60, narrowAtTop = 230, far = 2000;
        var window = rect.Local;
        float left = area.X < window.X + narrow ? far : 0, right = area.Right > window.Right - narrow ? far : 0;
        float below = area.Y < window.Y + narrow ? far : 0, above = area.Top > window.Top - narrowAtTop ? far : 0;
        return RectF.FromCorners(area.Min - new Vector2(left, below), area.Max + new Vector2(right, above));
    }
}
