using Corvane.Events;
using Corvane.Gui.Events;

namespace Corvane.Gui.Spending;

/// <summary>A card of the bank for a special offer, with a picture, the contents, the price and, if there is a time limit, the remaining time.</summary>
public sealed class BankOfferPackage : UIComponent
{
    public const float Width = 445;

    /// <param name="buy">Starts the purchase of the offer.</param>
    /// <param name="explain">Shows everything that the offer contains.</param>
    public BankOfferPackage(BankOfferPromoBehaviour offer, Func<BankOfferPromoBehaviour, Task> buy, Func<BankOfferPromoBehaviour, Task> explain)
    {
        Data = offer.Data;
        ItemStackPromo[] items = [.. Data.Items.Where(part => part.Exists)];
        BuyButton = PackageCostUpdater.CreateButton(Data.productId, 46, () => buy(offer));
        // Beside the offer are two rows of packages.
        Rect.Size = new(Width, 2 * BankPackage.Height + BankScreen.Gap);
        With = [new BlockShape(Palette.Card, 30, 8) { Ring = Tone.Honey.Face }.Drawn()];
        // The title is centred on the lower edge of the picture. Its lower half is between the picture and the items.
        const float margin = 24, pictureHeight = 300, titleSpace = 62;
        Children =
        [
            CreatePicture(offer).Sized(height: pictureHeight).In(Anchor.FillTop),
            CreateTitle().On(Anchor.Top, y: pictureHeight),
            BankOfferItems.Create(items).In(Anchor.FillTop, new(margin, pictureHeight + titleSpace, margin, 0)),
            BuyButton.Sized(height: 92).In(Anchor.FillBottom, new(margin, 0, margin, 26))
        ];
        AddOptionalParts(offer, items, explain);
    }

    public BankOfferPromoData Data { get; }

    public BlockButton BuyButton { get; }

    /// <summary>Opens the explanation of the offer. Null if there is nothing to explain.</summary>
    public RoundButton? InfoButton { get; private set; }

    /// <summary>Adds what only some offers have, in the corners of the picture: a badge, the remaining time, and the button for the explanation.</summary>
    void AddOptionalParts(BankOfferPromoBehaviour offer, ItemStackPromo[] items, Func<BankOfferPromoBehaviour, Task> explain)
    {
        // The badge promises more than usual. The bank shows no other badges.
        if (Data.ticketType == PromoTicketType.More)
        {
            var badge = new PromoTicket();
            badge.SetTicket(Data.ticketType, Data.ticketParam);
            this.Add(badge.On(Anchor.TopRight, 78, 216));
        }
        if (offer.TimeRange is { } range)
            this.Add(new Pill(40, new TimeLabel(color: Palette.Cocoa).Localized(new LTimeLeft(range.end))).In(Anchor.TopRight, 14));
        // Coins and diamonds need no explanation, and the season pass is explained on a screen of its own.
        if (Data is not SeasonPassBankOfferPromoData && items.Any(part => part.item.IsAnyItem))
        {
            InfoButton = new(Tone.Sky, "info", 30) { Clicked = () => explain(offer).Forget() };
            this.Add(InfoButton.On(Anchor.TopLeft, 44, 44));
        }
    }

    /// <summary>Creates the picture at the top of the card: the offer's icon or the seller, until the offer's poster has loaded.</summary>
    Panel CreatePicture(BankOfferPromoBehaviour offer)
    {
        var rays = Icons.Image("fx-rays", 900);
        rays.Color = Color.Hex(0xFFF6D8, .75f);
        var icon = Data.icon.GetSprite();
        var picture = new Panel
        {
            With = [new PlateShape(Color.Hex(0xFFD36B), 26).Drawn(), new Mask()],
            Children = [rays.On(Anchor.Top, y: 160), icon == null ? CreateSeller() : Icons.Image(icon, 230).On(Anchor.Top, y: 140)]
        };
        if (!Data.poster.IsNull())
            ShowPoster(offer, picture).Forget();
        return picture;
    }

    /// <summary>Creates the picture of the seller. It hangs out at the bottom, so that the seller is visible down to the waist.</summary>
    Image CreateSeller() => Icons.Image(Data.bankType == BankType.Cash ? "jeff" : "william", 330).In(Anchor.Bottom, new(0, 0, 0, -50));

    static async Task ShowPoster(BankOfferPromoBehaviour offer, Panel picture)
    {
        var assets = await offer.PreloadPromoAssets();
        if (!picture.IsDestroyed)
            picture.Add(new Picture { Texture = assets.Get<Bitmap>(offer.Data.poster), TakesPointers = false }.In(Anchor.Fill));
    }

    Ribbon CreateTitle()
    {
        var title = new Ribbon("", Tone.Berry, size: 36, minWidth: 340).Localized(Data.caption);
        title.Label.FontSize = Lettering.Fitting(title.Text, title.Label.FontSize, 290);
        return title;
    }
}
