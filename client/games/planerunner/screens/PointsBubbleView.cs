namespace Corvane.Gui.Games;

/// <summary>Tells the player which points would be lost by leaving the race.</summary>
public sealed class PointsBubbleView : UIComponent
{
    const float Width = 400;
    static readonly Lkey pointsInfoLocale = "If you leave now, these flags are lost:";

    readonly Label _pointsCountText = Lettering.Plain("", 46);
    readonly Badge _doubleMarker = new("", Tone.Honey, 32);

    /// <param name="tailFrom">The point where the tail of the bubble begins, as in <see cref="Bubble.TailFrom"/>.</param>
    public PointsBubbleView(Vector2 tailFrom)
    {
        _doubleMarker.Localized(GlobalKeys.XValueMerged[2]);
        var words = Lettering.Sentence("", 30).Localized(pointsInfoLocale).Aligned(.5f);
        words.Rect.PreferredWidth = Width;
        var points = new Row { Gap = 12, Align = new(.5f), FitsHeight = true, Children = [Icons.Inline("flag", 96), _pointsCountText, _doubleMarker] };
        points.Rect.PreferredWidth = Width;
        With = [new Row { FitsWidth = true, FitsHeight = true }];
        Children = [new Bubble(words, points) { TailFrom = tailFrom, TailLength = 40, Padding = new(24, 18, 24, 20) }];
    }

    public void Setup(int points, bool doublePoints)
    {
        _pointsCountText.Text = $"{points}";
        _doubleMarker.Object.Active = doublePoints;
    }
}
