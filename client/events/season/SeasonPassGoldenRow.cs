namespace Corvane.Gui.Events;

/// <summary>A row of awards on a golden background, with a heading. Hidden if there are no awards.</summary>
public sealed class SeasonPassGoldenRow : UIComponent
{
    public const float Height = 232;

    /// <summary>The distance from the edges of the background to the awards.</summary>
    const float Margin = 8;

    readonly SimpleList<SeasonPassAwardScreenGoldenView, SeasonPassRewardsTab.AwardItemBaseData> _awards = new(() => new SeasonPassAwardScreenGoldenView())
    {
        container = new Panel { With = [new Row { Gap = 16, Align = new(.5f), Padding = new(20, 0), FitsWidth = true, FitsHeight = true }] },
    };

    readonly ScrollView _scroll;

    /// <param name="width">The width of the row. If the awards don't fit, they scroll.</param>
    public SeasonPassGoldenRow(Lkey words, float width)
    {
        _scroll = new() { Horizontal = true, With = [new TouchArea()], Content = _awards.container.Rect };
        With = [new ShapeImage { Shape = new BlockShape(SeasonPassAwardGoldenView.Gold, 28, 7) { HasShadow = false } }];
        Rect.Size = new(width, Height);
        // Keeps a small number of awards centred.
        _awards.container.Rect.MinWidth = width - 2 * Margin;
        this.Add(
            Lettering.Plain("", 30).Localized(words).Centred().Sized(height: 36).In(Anchor.FillTop, new(20, 10, 20, 0)),
            _scroll.Sized(height: 178).In(Anchor.FillTop, new(Margin, 48, Margin, 0)));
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

/// <summary>One award in a <see cref="SeasonPassGoldenRow"/>. The cards of golden awards are golden, those of normal awards white.</summary>
public sealed class SeasonPassAwardScreenGoldenView : UIComponent, IDataView<SeasonPassRewardsTab.AwardItemBaseData>
{
    const float Side = 150;

    /// <summary>The colours of a golden card. It is brighter than the row behind it.</summary>
    static readonly Tone BrightGold = SeasonPassAwardGoldenView.Gold with { Face = SeasonPassAwardGoldenView.Gold.Light };

    readonly ShapeImage _bg = new() { TakesPointers = false };
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _counter = Lettering.Outlined("", 32), _skinName = Lettering.Plain("", 22).Centred(smallest: 14);

    public SeasonPassAwardScreenGoldenView()
    {
        Rect.Size = new(Side, Side + 26);
        _bg.Add(_icon.Sized(112, 112).On(Anchor.Center, y: 10), _counter.On(Anchor.Bottom, y: 28));
        Children = [_bg.Sized(Side, Side).In(Anchor.Top), _skinName.Sized(Side + 12, 30).On(Anchor.Bottom, y: 12)];
    }

    public void SetData(SeasonPassRewardsTab.AwardItemBaseData data)
    {
        _bg.Shape = new BlockShape(data.isGold ? BrightGold : Palette.Card, 24, 6);
        _counter.Localized(data.Text);
        _skinName.Object.Active = data is SeasonPassRewardsTab.AwardStackData { award.stackType: StackType.CitySlotSkin };
        _skinName.Localized(data.Name);
        data.ShowOn(_icon).Forget();
    }
}
