using Corvane.Gui.Spending;

namespace Corvane.Gui.Events;

/// <summary>The card of a starter pack: a package that contains the golden pass and other items, and is on sale only for a limited time.</summary>
public sealed class SeasonPassStarterPackCard : UIComponent
{
    static readonly Vector2 Size = new(640, 396);

    readonly ShapeImage _starterPackBg = new() { TakesPointers = false };
    readonly Image _starterPackTicket = Icons.Image("seasonTicket", 150);
    readonly SimpleList<SeasonPassOfferItemView, SeasonPassRewardsTab.AwardItemBaseData> _starterPackOtherAwardsList =
        new(() => new SeasonPassOfferItemView()) { container = new Row { Gap = 24, Align = new(.5f) } };
    readonly StruckText _starterPackOldPrice = new("", 34);
    readonly BlockButton _buyButton;

    public SeasonPassStarterPackCard(Lkey title, BlockButton buyButton)
    {
        _buyButton = buyButton;
        Rect.Size = Size;
        With = [_starterPackBg];
        Children =
        [
            new Ribbon("", Tone.Berry, 30, 320).Localized(title).On(Anchor.Top, y: 2),
            new Row
            {
                Align = new(.5f),
                Children = [_starterPackTicket, new Glyph("add", 40) { Color = Palette.Mocha }, _starterPackOtherAwardsList.container.Sized(400, 168)]
            }.Sized(height: 168).In(Anchor.FillTop, new(0, 72, 0, 0)),
            _starterPackOldPrice.On(Anchor.BottomLeft, 110, SeasonPassOfferScreen.ButtonY),
            buyButton
        ];
    }

    public void SetData(SeasonPassData season, SeasonPassBankOfferPromoData pack, bool isDiscounted)
    {
        _starterPackTicket.Sprite = season.goldenPassItem.icon.GetSprite() ?? _starterPackTicket.Sprite;
        _starterPackBg.Shape = isDiscounted
            ? new BlockShape(SeasonPassAwardGoldenView.Gold, 34, 8) { Ring = Tone.Honey.Face }
            : new BlockShape(Palette.Card with { Face = Palette.Paper }, 34, 8);
        bool hasOldPrice = isDiscounted && pack.baseProductId != "";
        _starterPackOldPrice.Object.Active = hasOldPrice;
        _buyButton.On(Anchor.Bottom, hasOldPrice ? 60 : 0, SeasonPassOfferScreen.ButtonY);
        BankPackage.SetPackageCost(_starterPackOldPrice, pack.baseProductId);
        BankPackage.SetPackageCost(_buyButton, pack.productId);
        // Golden feed comes first among the items.
        var feed = GlobalConfigs.Instance.items.goldenFeed;
        _starterPackOtherAwardsList.SetData(
            from stack in pack.Items.Select(part => part.item)
            where stack.exists && stack.itemId != season.goldenPassItem.itemId
            orderby stack.itemId == feed?.itemId descending
            select new SeasonPassRewardsTab.AwardStackData(stack) { state = SeasonPassAwardView.AwardItemState.Locked });
    }
}
