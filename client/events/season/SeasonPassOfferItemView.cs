namespace Corvane.Gui.Events;

/// <summary>A perk or item that an offer of the season contains. A click explains it.</summary>
public sealed class SeasonPassOfferItemView : UIComponent, IDataView<SeasonPassRewardsTab.AwardItemBaseData>
{
    const float Side = 168;

    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _text = Lettering.Outlined("", 38);

    public SeasonPassOfferItemView(Action<SeasonPassOfferItemView> clicked)
    {
        Rect.Size = new(Side);
        With =
        [
            new ShapeImage { Shape = new BlockShape(Palette.Card, 26, 7) },
            new Button { Clicked = () => clicked(this) }
        ];
        this.Add(_icon.Around(Side / 2, Side / 2 - 12, 126, 126), _text.Around(Side / 2, Side - 32));
    }

    public SeasonPassRewardsTab.AwardItemBaseData AwardData { get; private set; } = null!;

    public PerkType GetPerkType() => AwardData is SeasonPassRewardsTab.AwardPerkData perk ? perk.award.type : PerkType.None;

    public void SetData(SeasonPassRewardsTab.AwardItemBaseData data)
    {
        AwardData = data;
        // Single skins, decorations and avatars have no text, but here their amount is shown, too.
        _text.Localized(data.Text ?? data.Count);
        data.ShowOn(_icon).Forget();
    }
}
