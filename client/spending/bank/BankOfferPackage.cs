using Corvane.Events;
using Corvane.Gui.Events;

namespace Corvane.Gui.Spending;

/// <summary>A card of the bank for a special offer, with a picture, the contents, the price and, if there is a time limit, the remaining time.</summary>
public sealed class BankOfferPackage : UIComponent
{
    public const float Width = 445;

    /// <summary>The height of the fields for items, and the width of the small ones, in UI units.</summary>
    const float ItemHeight = 128, SmallItemWidth = 126;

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
            CreateItems(items).In(Anchor.FillTop, new(margin, pictureHeight + titleSpace, margin, 0)),
            BuyButton.Sized(height: 92).In(Anchor.FillBottom, new(margin, 0, margin, 26))
        ];
        if (Data.ticketType == PromoTicketType.More)
            this.Add(CreateBadge().On(Anchor.TopRight, 78, 216));
        if (offer.TimeRange is { } range)
            this.Add(new Pill(40, new TimeLabel(color: Palette.Cocoa).Localized(new LTimeLeft(range.end))).In(Anchor.TopRight, 14));
        // Coins and diamonds need no explanation, and the season pass is explained on a screen of its own.
        if (Data is not SeasonPassBankOfferPromoData && items.Any(part => part.item.IsAnyItem))
        {
            InfoButton = new(Tone.Sky, "info", 30) { Clicked = () => explain(offer).Forget() };
            this.Add(InfoButton.On(Anchor.TopLeft, 44, 44));
        }
    }

    public BankOfferPromoData Data { get; }

    public BlockButton BuyButton { get; }

    /// <summary>Opens the explanation of the offer. Null if there is nothing to explain.</summary>
    public RoundButton? InfoButton { get; }

    /// <summary>Creates the picture at the top of the card: the offer's icon or the seller, until the offer's poster has loaded.</summary>
    Panel CreatePicture(BankOfferPromoBehaviour offer)
    {
        var rays = Icons.Image("fx-rays", 900);
        rays.Color = Color.Hex(0xFFF6D8, .75f);
        var figure = Data.icon.GetSprite() is { } icon
            ? Icons.Image(icon.Name, 230).On(Anchor.Top, y: 140)
            // The seller is visible down to the waist.
            : Icons.Image(Data.bankType == BankType.Cash ? "jeff" : "william", 330).In(Anchor.Bottom, new(0, 0, 0, -50));
        var picture = new Panel
        {
            With = [new PlateShape(Color.Hex(0xFFD36B), 26).Drawn(), new Mask()],
            Children = [rays.On(Anchor.Top, y: 160), figure]
        };
        if (!Data.poster.IsNull())
            ShowPoster(offer, picture).Forget();
        return picture;
    }

    /// <summary>Loads the offer's poster, which then covers the picture.</summary>
    static async Task ShowPoster(BankOfferPromoBehaviour offer, Panel picture)
    {
        var assets = await offer.PreloadPromoAssets();
        if (!picture.IsDestroyed)
            picture.Add(new Picture { Texture = assets.Get<Bitmap>(offer.Data.poster), TakesPointers = false }.In(Anchor.Fill));
    }

    Ribbon CreateTitle()
    {
        var title = new Ribbon("", Tone.Berry, size: 36, minWidth: 340).Localized(Data.caption);
        // Long titles are smaller, so that they fit onto the ribbon.
        title.Label.FontSize = Lettering.Fitting(title.Text, title.Label.FontSize, 290);
        return title;
    }

    /// <summary>Creates the badge that promises more than usual. Other badges are only shown on the offer's own screen.</summary>
    PromoTicket CreateBadge()
    {
        var badge = new PromoTicket();
        badge.SetTicket(Data.ticketType, Data.ticketParam);
        return badge;
    }

    /// <summary>Creates a large field for the first item, and below it small ones for the next three.</summary>
    static Column CreateItems(ItemStackPromo[] items)
    {
        var column = new Column { Gap = 10, Stretches = true };
        if (items is [var first, .. var others])
            column.Add(CreateLargeItem(first), new Row { Gap = 8, Children = [.. others.Take(3).Select(CreateSmallItem)] });
        return column;
    }

    /// <summary>Shows an item with its amount. If the offer contains more than usual for the price, the usual amount is crossed out beside it.</summary>
    static Panel CreateLargeItem(ItemStackPromo part)
    {
        var row = new Row { Gap = 16, Align = new(.5f), Children = [Icons.Inline(part.item.GetIcon(), 118), Lettering.Plain($"{part.Amount:N0}", 52)] };
        if (part.oldAmount > 0)
            row.Add(new StruckText($"{part.oldAmount:N0}"));
        return CreateField(row.In(Anchor.Fill)).Sized(height: ItemHeight);
    }

    /// <inheritdoc cref="CreateLargeItem"/>
    static Panel CreateSmallItem(ItemStackPromo part)
    {
        var amounts = new Row { Gap = 4, Align = new(.5f) };
        var amount = Lettering.Plain($"{part.Amount:N0}", 28);
        amounts.Add(amount);
        if (part.oldAmount > 0)
        {
            var old = new StruckText($"{part.oldAmount:N0}", 24);
            amounts.Add(old);
            // Long numbers are smaller, so that both fit into the field with its margins.
            const float space = SmallItemWidth - 2 * 7;
            amounts.Object.Scale = new(MathF.Min(1, space / (amount.Measure().X + old.Label.Measure().X)));
        }
        var icon = Icons.Image(part.item.GetIcon(), 92);
        return CreateField(icon.On(Anchor.Top, y: 52), amounts.Sized(SmallItemWidth, 36).On(Anchor.Top, y: 108)).Sized(SmallItemWidth, ItemHeight);
    }

    static Panel CreateField(params ReadOnlySpan<UIComponent> content) =>
        new() { With = [new WellShape(Palette.Butter, Palette.Biscuit, 20).Drawn()], Children = [.. content] };
}
