using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>A row of awards on a golden background, with a heading. Hidden if there are no awards.</summary>
public sealed class SeasonPassGoldenRow : UIComponent
{
    public const float Height = 232;

    readonly SimpleList<SeasonPassAwardScreenGoldenView, SeasonPassRewardsTab.AwardItemBaseData> _awards = new(() => new SeasonPassAwardScreenGoldenView())
    {
        container = new Panel { With = [new Row { Gap = 16, Align = new(.5f), Padding = new(20, 0), FitsWidth = true, FitsHeight = true }] },
    };

    readonly ScrollView _scroll;

    /// <param name="words">The heading.</param>
    /// <param name="width">The width of the row. If the awards don't fit, they scroll.</param>
    public SeasonPassGoldenRow(Lkey words, float width)
    {
        _scroll = new() { Horizontal = true, With = [new TouchArea()], Content = _awards.container.Rect };
        With = [new ShapeImage { Shape = new BlockShape(SeasonPassAwardGoldenView.Gold, 28, 7) { HasShadow = false } }];
        Rect.Size = new(width, Height);
        // Keeps a small number of awards centred.
        _awards.container.Rect.MinWidth = width - 16;
        this.Add(Lettering.Plain("", 30).Localized(words).Centred().Around(width / 2, 28, width - 40, 36), _scroll.At(8, 48, width - 16, 178));
    }

    public SeasonPassRewardsTab.AwardItemBaseData[] Awards { get; private set; } = [];

    public void SetData(SeasonPassRewardsTab.AwardItemBaseData[] awards)
    {
        Awards = awards;
        Object.Active = awards.Length > 0;
        _awards.SetData(awards);
        _scroll.Value = default;
    }
}
