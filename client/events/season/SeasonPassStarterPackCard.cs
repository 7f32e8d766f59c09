using Corvane.Gui.Spending;

namespace Corvane.Gui.Events;

/// <summary>The card of a starter pack: a package that contains the golden pass and other items, and is on sale only for a limited time.</summary>
public sealed class SeasonPassStarterPackCard : UIComponent
{
    /// <summary>The distance from the lower edge to the middle of the button. The screen's other card, beside this one, has the same.</summary>
    const float ButtonY = SeasonPassOfferScreen.ButtonY;

    readonly ShapeImage _starterPackBg = new() { TakesPointers = false };
    readonly Image _starterPackTicket = Icons.Image("seasonTicket", 150);
    readonly SimpleList<SeasonPassOfferItemView, SeasonPassRewardsTab.AwardItemBaseData> _starterPackOtherAwardsList =
        new(() => new SeasonPassOfferItemView()) { container = new Row { Gap = 24, Align = new(.5f) } };
    readonly StruckText _starterPackOldPrice = new("", 34);
    readonly BlockButton _buyButton;

    /// <param name="buyButton">The button that buys the pack. The card positions it and shows the price on it.</param>
    public SeasonPassStarterPackCard(Lkey title, BlockButton buyButton)
    {
        _buyButton = buyButton;
        Rect.Size = new(640, 396);
        With = [_starterPackBg];
        Children =
        [
            new Ribbon("", Tone.Berry, 30, 320).Localized(title).On(Anchor.Top, y: 2),
            new Row
            {
                Align = new(.5f),
                Children = [_starterPackTicket, new Glyph("add", 40) { Color = Palette.Mocha }, _starterPackOtherAwardsList.container.Sized(400, 168)]
            }.Sized(height: 168).In(Anchor.FillTop, new(0, 72, 0, 0)),
            _starterPackOldPrice.On(Anchor.BottomLeft, 110, ButtonY),
            buyButton
        ];
    }

    /// <param name="isDiscounted">Whether this is the season's discounted pack. Its card is golden and also shows the usual price.</param>
    public void SetData(SeasonPassData season, SeasonPassBankOfferPromoData pack, bool isDiscounted)
    {
        _starterPackBg.Shape = isDiscounted
            ? new BlockShape(SeasonPassAwardGoldenView.Gold, 34, 8) { Ring = Tone.Honey.Face }
            : new BlockShape(Palette.Card with { Face = Palette.Paper }, 34, 8);
        _starterPackTicket.Sprite = season.goldenPassItem.icon.GetSprite() ?? _starterPackTicket.Sprite;
        // Golden feed comes first. The tooltips of locked items say that the player needs the golden pass.
        _starterPackOtherAwardsList.SetData(
            from stack in pack.Items.Select(part => part.item)
            where stack.exists && stack.itemId != season.goldenPassItem.itemId
            orderby stack.itemId == GlobalConfigs.Instance.items.goldenFeed.itemId descending
            select new SeasonPassRewardsTab.AwardStackData(stack) { state = SeasonPassAwardView.AwardItemState.Locked });
        ShowPrice(pack, hasOldPrice: isDiscounted && pack.baseProductId != "");
    }

    /// <summary>Shows the price on the button. The old price is crossed out, to the left of the button, which moves aside for it.</summary>
    void ShowPrice(SeasonPassBankOfferPromoData pack, bool hasOldPrice)
    {
        _starterPackOldPrice.Object.Active = hasOldPrice;
        _buyButton.On(Anchor.Bottom, x: hasOldPrice ? 60 : 0, ButtonY);
        BankPackage.SetPackageCost(_starterPackOldPrice, pack.baseProductId);
        BankPackage.SetPackageCost(_buyButton, pack.productId);
    }
}
