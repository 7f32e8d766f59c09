namespace Corvane.Gui.Events;

/// <summary>An award in a <see cref="SeasonPassGoldenRow"/>. Skins also show their name, below the card.</summary>
public sealed class SeasonPassAwardScreenGoldenView : UIComponent, IDataView<SeasonPassRewardsTab.AwardItemBaseData>
{
    /// <summary>The size of the square card, and the height of the space for the name.</summary>
    const float Side = 150, NameHeight = 26;

    /// <summary>The colours of a golden card. It is brighter than the row behind it.</summary>
    static readonly Tone BrightGold = SeasonPassAwardGoldenView.Gold with { Face = SeasonPassAwardGoldenView.Gold.Light };

    readonly ShapeImage _bg = new() { TakesPointers = false };
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _counter = Lettering.Outlined("", 32), _skinName = Lettering.Plain("", 22).Centred(smallest: 14);

    public SeasonPassAwardScreenGoldenView()
    {
        Rect.Size = new(Side, Side + NameHeight);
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
