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
        if (original == null)
        {
            Copy.Object.Active = false;
            return;
        }
        // Y is the lower edge of a rectangle, and Top the upper one.
        var view = Rect.Local;
        var row = original.Rect.In(Rect);
        // When the row leaves the list, its copy appears, which has a soft edge of its own. So the edge of the list fades out there.
        _topEdge.Color = Color.White.Fade(EdgeOpacity(heightInside: view.Top - row.Y));
        _bottomEdge.Color = Color.White.Fade(EdgeOpacity(heightInside: row.Top - view.Y));

        bool isCutOff = row.Top > view.Top || row.Y < view.Y;
        bool isUp = row.Top > view.Center.Y;
        Copy.Object.Active = isCutOff;
        Copy.SetFade(isCutOff, isUp);
        Copy.Rect.Anchor = isUp ? Anchor.Top : Anchor.Bottom;
        Copy.Rect.Position = new(0, isUp ? -TopMargin : BottomMargin);
    }

    /// <summary>Creates the background of the copy at the upper or lower edge of the list. It hides other rows, and has a soft edge towards the list.</summary>
    public static Panel CreateBackground(bool isTop)
    {
        var back = new Image { Color = isTop ? SkyShape.Top : SkyShape.Bottom, TakesPointers = false };
        var edge = CreateEdge(isTop);
        edge.Rect.Anchor = isTop ? Anchor.FillBottom : Anchor.FillTop;
        edge.Rect.Position = new(0, isTop ? -EdgeHeight : EdgeHeight);
        return new Panel { Children = [back.In(Anchor.Fill), edge] }.In(Anchor.Fill, new(0, -TopMargin, 0, -TopMargin));
    }

    /// <summary>Creates a soft edge. It hides rows behind the colour of the sky at the top, or of the water at the bottom.</summary>
    static Image CreateEdge(bool isTop)
    {
        var color = isTop ? SkyShape.Top : SkyShape.Bottom;
        return new()
        {
            TakesPointers = false,
            With = [new GradientGraphic(new((0, isTop ? color.Fade(0) : color), (1, isTop ? color : color.Fade(0))))],
            Rect = { Anchor = isTop ? Anchor.FillTop : Anchor.FillBottom, Size = new(0, EdgeHeight) },
        };
    }

    /// <summary>Returns the opacity of a soft edge of the list.</summary>
    /// <param name="heightInside">The distance from the edge to the far side of the player's row. Negative if the row has left the list there.</param>
    static float EdgeOpacity(float heightInside) => MathUtils.SmoothStep(heightInside / EdgeFadeHeight);
}
