namespace Corvane.Gui.Events;

/// <summary>Keeps the player's own row of a leaderboard visible: shows a copy at the edge of the list while the original is scrolled out of view.</summary>
/// <remarks>At both edges, rows disappear in the background: in the sky at the top, and in the water at the bottom.</remarks>
public sealed class LeaderboardOwnRow : UIComponent
{
    /// <summary>The height of the soft edges of the list, and the distances of the copy from the edges, in UI units.</summary>
    const float EdgeHeight = 34, TopMargin = 20, BottomMargin = 14;

    readonly Image _topEdge = CreateTopEdge().In(Anchor.FillTop), _bottomEdge = CreateBottomEdge().In(Anchor.FillBottom);

    public LeaderboardOwnRow() => Children = [Copy, _topEdge, _bottomEdge];

    public LeaderboardCellView Copy { get; } = new();

    /// <summary>Shows or hides the copy, depending on how far the list is scrolled.</summary>
    /// <param name="original">The player's row in the list, or null if the player has no rank.</param>
    public void Follow(LeaderboardCellView? original)
    {
        if (original == null)
        {
            _topEdge.Color = _bottomEdge.Color = Color.White;
            Copy.Object.Active = false;
            return;
        }
        RectF list = Rect.Local, row = original.Rect.In(Rect);
        // Y is the lower edge of a rectangle, and Top the upper one.
        FadeEdge(_topEdge, visibleHeight: list.Top - row.Y);
        FadeEdge(_bottomEdge, visibleHeight: row.Top - list.Y);
        bool isAbove = row.Top > list.Top, isBelow = row.Y < list.Y;
        Copy.Object.Active = isAbove || isBelow;
        if (isAbove)
            Copy.In(Anchor.Top, new(0, TopMargin, 0, 0));
        else if (isBelow)
            Copy.In(Anchor.Bottom, new(0, 0, 0, BottomMargin));
        Copy.SetFade(fadeVisible: true, up: isAbove);
    }

    /// <summary>Creates the background of a <see cref="Copy"/>, which hides the rows behind it and has a soft edge towards the middle of the list.</summary>
    /// <param name="isTop">Whether the copy is at the upper edge of the list, not at the lower one.</param>
    public static Panel CreateBackground(bool isTop) => isTop
        ? CreateBackground(SkyShape.Top, CreateTopEdge().In(Anchor.FillBottom, new(0, 0, 0, -EdgeHeight)))
        : CreateBackground(SkyShape.Bottom, CreateBottomEdge().In(Anchor.FillTop, new(0, -EdgeHeight, 0, 0)));

    static Panel CreateBackground(Color color, Image softEdge)
    {
        var back = new Image { Color = color, TakesPointers = false };
        // The background is higher than the copy, so that it reaches to the edge of the list. TopMargin is the larger of the two margins.
        return new Panel { Children = [back.In(Anchor.Fill), softEdge] }.In(Anchor.Fill, new(0, -TopMargin, 0, -TopMargin));
    }

    static Image CreateTopEdge() => CreateEdge(top: SkyShape.Top, bottom: SkyShape.Top.Fade(0));

    static Image CreateBottomEdge() => CreateEdge(top: SkyShape.Bottom.Fade(0), bottom: SkyShape.Bottom);

    static Image CreateEdge(Color top, Color bottom) =>
        new Image { TakesPointers = false, With = [new GradientGraphic(new((0, bottom), (1, top)))] }.Sized(height: EdgeHeight);

    /// <summary>Fades out a soft edge while the player's row leaves the list there. Otherwise, it would cover the copy.</summary>
    static void FadeEdge(Image edge, float visibleHeight)
    {
        const float fadeHeight = 50;
        edge.Color = Color.White.Fade(MathUtils.SmoothStep(visibleHeight / fadeHeight));
    }
}
