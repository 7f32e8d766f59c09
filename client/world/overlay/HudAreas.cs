using Corvane.Gui.Shell;

namespace Corvane.World;

/// <summary>Finds the areas that the HUD covers, so that <see cref="SignCrowd"/> can move signs away from them.</summary>
/// <remarks>While the usual buttons of the HUD are hidden, all areas stay as they were.</remarks>
/// <param name="rect">The rectangle of the canvas with the signs. All areas are in its UI units, relative to its centre.</param>
sealed class HudAreas(UIRect rect)
{
    /// <summary>How far areas near an edge of the window extend beyond it. Otherwise, signs would move into the narrow gaps there.</summary>
    const float Beyond = 2000;

    /// <summary>The row of counters at the top of the window, including the gaps between them. Null if the HUD hasn't been visible yet.</summary>
    public RectF? TopRow { get; private set; }

    /// <summary>The other groups of buttons and counters, including the gaps in a group. There is one for each of the <see cref="MainScreen.Areas"/>.</summary>
    public List<RectF> Groups { get; } = [];

    /// <summary>The single buttons and counters of these groups. A sign that can't leave a group stays visible in the gaps between them.</summary>
    public List<RectF> Buttons { get; } = [];

    /// <summary>The main screen, or null while its usual buttons are hidden, for example on expeditions. The quests are hidden together with them.</summary>
    static MainScreen? VisibleHud => MainScreen.Instance is { Quests.Object.Active: true } main ? main : null;

    /// <summary>Updates the <see cref="TopRow"/> and the <see cref="Groups"/>, and returns whether they have changed.</summary>
    public bool UpdateGroups()
    {
        if (VisibleHud is not { } hud)
            return false;
        const float rowHeight = WorldUIAnchor.Top + SignLayout.Gap;
        var window = rect.Local;
        var counters = RectF.FromCorners(new(window.X - Beyond, window.Top - rowHeight), window.Max + new Vector2(Beyond));
        var row = IgnoreSmallChange(TopRow, counters);
        bool hasChanged = row != TopRow;
        TopRow = row;
        while (Groups.Count < hud.Areas.Length)
            Groups.Add(default);
        for (int i = 0; i < Groups.Count; i++)
        {
            var group = IgnoreSmallChange(Groups[i], FindGroup(hud.Areas[i].Rect));
            hasChanged |= group != Groups[i];
            Groups[i] = group;
        }
        return hasChanged;
    }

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

    /// <summary>Returns the old area if the new one differs by less than 10 units. Signs must not move when counters grow a little.</summary>
    static RectF IgnoreSmallChange(RectF? before, RectF now) =>
        before is { } old && Vector2.DistanceSquared(old.Min, now.Min) + Vector2.DistanceSquared(old.Max, now.Max) < 10 * 10 ? old : now;

    RectF FindGroup(UIRect group)
    {
        // Signs have small marks, such as a check mark, which extend this far beyond them. The marks may overlap other signs, but not the HUD.
        const float mark = 14;
        // Signs don't fit between a group and the edge of the window if the gap is narrower than this. The gap at the top contains the row of counters, too.
        const float gap = 60, gapAtTop = 230;
        var window = rect.Local;
        // A group without content becomes a point in the corner, where no sign is.
        var area = group.GetAreaOn(rect)?.Grow(mark) ?? new(window.Right, window.Top, 0, 0);
        float left = area.X < window.X + gap ? Beyond : 0, right = area.Right > window.Right - gap ? Beyond : 0;
        float below = area.Y < window.Y + gap ? Beyond : 0, above = area.Top > window.Top - gapAtTop ? Beyond : 0;
        return RectF.FromCorners(area.Min - new Vector2(left, below), area.Max + new Vector2(right, above));
    }
}
