namespace Corvane.Gui.Events;

/// <summary>A row of awards on a golden background, with a heading. Hidden if there are no awards.</summary>
public sealed class SeasonPassGoldenRow : UIComponent
{
    public const float Height = 232;

    /// <summary>The distances from the edges of the background to the part that scrolls. The heading is above this part.</summary>
    static readonly Edges Frame = new(8, 48, 8, 6);

    readonly SimpleList<SeasonPassAwardScreenGoldenView, SeasonPassRewardsTab.AwardItemBaseData> _views = new(() => new SeasonPassAwardScreenGoldenView())
    {
        container = new Row { Gap = 16, Align = new(.5f), Padding = new(20, 0), FitsWidth = true, FitsHeight = true },
    };

    readonly ScrollView _scroll;

    /// <param name="width">The width of the row. If the awards don't fit, they scroll.</param>
    public SeasonPassGoldenRow(Lkey heading, float width)
    {
        Rect.Size = new(width, Height);
        With = [new ShapeImage { Shape = new BlockShape(SeasonPassAwardGoldenView.Gold, 28, 7) { HasShadow = false } }];
        _scroll = new() { Horizontal = true, With = [new TouchArea()], Content = _views.container.Rect };
        // A few awards are centred, because their container is at least as wide as the part that scrolls.
        _views.container.Rect.MinWidth = width - Frame.Width;
        Children =
        [
            Lettering.Plain("", 30).Localized(heading).Centred().Sized(height: 36).In(Anchor.FillTop, new(20, 10, 20, 0)),
            _scroll.In(Anchor.Fill, Frame)
        ];
    }

    public SeasonPassRewardsTab.AwardItemBaseData[] Awards { get; private set; } = [];

    public void SetData(SeasonPassRewardsTab.AwardItemBaseData[] awards)
    {
        Awards = awards;
        Object.Active = awards.Length > 0;
        _views.SetData(awards);
        _scroll.Value = default;
    }
}
