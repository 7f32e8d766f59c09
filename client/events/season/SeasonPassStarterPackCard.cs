using Corvane.Gui.Spending;

namespace Corvane.Gui.Events;

/// <summary>The card of a starter pack: a package that contains the golden pass and other items, and is on sale only for a limited time.</summary>
public sealed class SeasonPassStarterPackCard : UIComponent
{
    const float ContentsHeight = 168;

    readonly ShapeImage _starterPackBg = new() { TakesPointers = false };
    readonly Image _starterPackTicket = Icons.Image("seasonTicket", 150);
    readonly SimpleList<SeasonPassOfferItemView, SeasonPassRewardsTab.AwardItemBaseData> _starterPackOtherAwardsList;
    readonly StruckText _starterPackOldPrice = new("", 34);
    readonly BlockButton _buyButton;

    /// <param name="buyButton">The button that buys the pack. The card positions it and shows the price on it.</param>
    public SeasonPassStarterPackCard(Lkey title, BlockButton buyButton, Action<SeasonPassOfferItemView> showTooltip)
    {
        _buyButton = buyButton;
        _starterPackOtherAwardsList = new(() => new SeasonPassOfferItemView(showTooltip)) { container = new Row { Gap = 24, Align = new(.5f) } };
        var plus = new Glyph("add", 40) { Color = Palette.Mocha };
        var otherAwards = _starterPackOtherAwardsList.container.Sized(400, ContentsHeight);
        var contents = new Row { Align = new(.5f), Children = [_starterPackTicket, plus, otherAwards] };
        Rect.Size = new(640, SeasonPassOfferScreen.CardHeight);
        With = [_starterPackBg];
        Children =
        [
            new Ribbon("", Tone.Berry, 30, 320).Localized(title).On(Anchor.Top, y: 2),
            contents.Sized(height: ContentsHeight).In(Anchor.FillTop, new(0, 72, 10, 0)),
            _starterPackOldPrice.On(Anchor.BottomLeft, 110, SeasonPassOfferScreen.ButtonY),
            buyButton
        ];
    }

    /// <param name="isDiscounted">Whether this is the season's discounted pack. Its card is golden and also shows the usual price.</param>
    public void SetData(SeasonPassData season, SeasonPassBankOfferPromoData pack, bool isDiscounted)
    {
        _starterPackBg.Shape = isDiscounted
            ? new BlockShape(SeasonPassAwardGoldenView.Gold, 34, 8) { Ring = Tone.Honey.Face }
            : new BlockShape(Palette.Card with { Face = Palette.Paper }, 34, 8);
        ShowContents(pack, season.goldenPassItem);
        ShowPrice(pack, hasOldPrice: isDiscounted && pack.baseProductId != "");
    }

    void ShowContents(SeasonPassBankOfferPromoData pack, SpecialItemData goldenPass)
    {
        // If the season's own ticket isn't loaded yet, the card keeps its picture.
        _starterPackTicket.Sprite = goldenPass.icon.GetSprite() ?? _starterPackTicket.Sprite;
        // Golden feed comes first. The tooltips of locked items say that the player needs the golden pass.
        _starterPackOtherAwardsList.SetData(
            from stack in pack.Items.Select(part => part.item)
            where stack.exists && stack.itemId != goldenPass.itemId
            orderby stack.itemId == GlobalConfigs.Instance.items.goldenFeed.itemId descending
            select new SeasonPassRewardsTab.AwardStackData(stack) { state = SeasonPassAwardView.AwardItemState.Locked });
    }

    /// <summary>Shows the price on the button, and the old price crossed out to the left of it. Without an old price, the button is in the middle.</summary>
    void ShowPrice(SeasonPassBankOfferPromoData pack, bool hasOldPrice)
    {
        _starterPackOldPrice.Object.Active = hasOldPrice;
        _buyButton.On(Anchor.Bottom, x: hasOldPrice ? 60 : 0, SeasonPassOfferScreen.ButtonY);
        BankPackage.SetPackageCost(_starterPackOldPrice, pack.baseProductId);
        BankPackage.SetPackageCost(_buyButton, pack.productId);
    }
}
