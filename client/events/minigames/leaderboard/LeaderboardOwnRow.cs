namespace Corvane.Gui.Events;

/// <summary>Keeps the player's own row of a leaderboard visible: shows a copy at the edge of the list while the original is scrolled out of view.</summary>
public sealed class LeaderboardOwnRow : UIComponent
{
    /// <summary>The height of the soft edges of the list, in UI units.</summary>
    const float EdgeHeight = 34;

    /// <summary>A soft edge fades out while less than this height of the player's row is still inside the list, in UI units.</summary>
    const float EdgeFadeHeight = 50;

    /// <summary>The distances of the copy from the upper and lower edge of the list, in UI units.</summary>
    const float TopMargin = 20, BottomMargin = 14;

    readonly Image _topEdge = CreateEdge(isTop: true), _bottomEdge = CreateEdge(isTop: false);

    public LeaderboardOwnRow()
    {
        Children = [Copy, _topEdge, _bottomEdge];
        this.In(Anchor.Fill);
    }

    public LeaderboardCellView Copy { get; } = new();

    /// <summary>Shows or hides the copy, depending on how far the list is scrolled.</summary>
    /// <param name="original">The player's row in the list, or null if the player has no rank.</param>
    public void Follow(LeaderboardCellView? original)
    {
        var list = Rect.Local;
        // Without a rank, there is no row that could leave the list.
        var row = original?.Rect.In(Rect) ?? list;
        FadeEdges(list, row);
        // Y is the lower edge of a rectangle, and Top the upper one.
        bool isAbove = row.Top > list.Top, isBelow = row.Y < list.Y;
        Copy.Object.Active = isAbove || isBelow;
        if (!isAbove && !isBelow)
            return;
        Copy.SetFade(fadeVisible: true, up: isAbove);
        Copy.Rect.Anchor = isAbove ? Anchor.Top : Anchor.Bottom;
        Copy.Rect.Position = new(0, isAbove ? -TopMargin : BottomMargin);
    }

    /// <summary>Creates the background of a <see cref="Copy"/>, which hides the rows behind it and has a soft edge towards the middle of the list.</summary>
    /// <param name="isTop">Whether the copy is at the upper edge of the list, not at the lower one.</param>
    public static Panel CreateBackground(bool isTop)
    {
        var back = new Image { Color = isTop ? SkyShape.Top : SkyShape.Bottom, TakesPointers = false };
        var edge = CreateEdge(isTop);
        edge.Rect.Anchor = isTop ? Anchor.FillBottom : Anchor.FillTop;
        edge.Rect.Position = new(0, isTop ? -EdgeHeight : EdgeHeight);
        // The background is higher than the copy, so that it reaches to the edge of the list.
        return new Panel { Children = [back.In(Anchor.Fill), edge] }.In(Anchor.Fill, new(0, -TopMargin, 0, -TopMargin));
    }

    /// <summary>Fades out an edge of the list while the player's row leaves the list there. Otherwise, it would cover the copy.</summary>
    void FadeEdges(RectF list, RectF row)
    {
        float belowTop = list.Top - row.Y, aboveBottom = row.Top - list.Y;
        _topEdge.Color = Color.White.Fade(MathUtils.SmoothStep(belowTop / EdgeFadeHeight));
        _bottomEdge.Color = Color.White.Fade(MathUtils.SmoothStep(aboveBottom / EdgeFadeHeight));
    }

    /// <summary>Creates a soft edge. It hides rows behind the colour of the sky at the top, or of the water at the bottom.</summary>
    static Image CreateEdge(bool isTop)
    {
        Color color = isTop ? SkyShape.Top : SkyShape.Bottom, clear = color.Fade(0);
        return new()
        {
            TakesPointers = false,
            With = [new GradientGraphic(isTop ? new((0, clear), (1, color)) : new((0, color), (1, clear)))],
            Rect = { Anchor = isTop ? Anchor.FillTop : Anchor.FillBottom, Size = new(0, EdgeHeight) },
        };
    }
}
