using Corvane.Events;
using Corvane.Gui.Events;

namespace Corvane.Gui.Spending;

/// <summary>A card of the bank for a special offer. Shows the remaining time if the offer has a time limit.</summary>
public sealed class BankOfferPackage : UIComponent
{
    public const float Width = 445;

    /// <summary>The distance between the content and the left and right edge of the card, in UI units.</summary>
    const float Margin = 24;

    /// <summary>The height of the picture, of the space below it for the title, which covers its edge, and of an item, in UI units.</summary>
    const float StageHeight = 300, TitleSpace = 62, ItemHeight = 128;

    /// <summary>The highest number of items that are shown below the first one.</summary>
    const int MostSmallItems = 3;

    public BankOfferPackage(BankOfferPromoBehaviour offer, Func<BankOfferPromoBehaviour, Task> buy, Func<BankOfferPromoBehaviour, Task> explain)
    {
        Data = offer.Data;
        ItemStackPromo[] items = [.. Data.Items.Where(part => part.Exists)];
        BuyButton = BankPackage.CreateBuyButton(Data.productId, 46, () => buy(offer));
        Rect.Size = new(Width, 2 * BankPackage.Height + 22);
        With = [new BlockShape(Palette.Card, 30, 8) { Ring = Tone.Honey.Face }.Drawn()];
        Children =
        [
            CreateStage(offer).Sized(height: StageHeight).In(Anchor.FillTop),
            CreateTitle().On(Anchor.Top, y: StageHeight),
            CreateItems(items).In(Anchor.FillTop, new(Margin, StageHeight + TitleSpace, Margin, 0)),
            BuyButton.Sized(height: 92).In(Anchor.FillBottom, new(Margin, 0, Margin, 26))
        ];
        if (Data.ticketType == PromoTicketType.More)
        {
            var more = new PromoTicket();
            more.SetTicket(Data.ticketType, Data.ticketParam);
            this.Add(more.On(Anchor.TopRight, 78, 216));
        }
        if (offer.TimeRange is { } range)
            this.Add(new Pill(40, new TimeLabel(color: Palette.Cocoa).Localized(new LTimeLeft(range.end))).In(Anchor.TopRight, 14));
        // The season pass is explained on a screen of its own, and coins and diamonds need no explanation.
        if (Data is not SeasonPassBankOfferPromoData && items.Any(part => part.item.IsAnyItem))
        {
            InfoButton = new(Tone.Sky, "info", 30) { Clicked = () => explain(offer).Forget() };
            this.Add(InfoButton.On(Anchor.TopLeft, 44, 44));
        }
    }

    public BankOfferPromoData Data { get; }

    public BlockButton BuyButton { get; }

    /// <summary>Shows everything that the offer contains. Null if there is nothing to explain.</summary>
    public RoundButton? InfoButton { get; }

    /// <summary>Creates the picture at the top of the card: the offer's icon or the seller, until the offer's poster has loaded.</summary>
    Panel CreateStage(BankOfferPromoBehaviour offer)
    {
        var rays = Icons.Image("fx-rays", 900);
        rays.Color = Color.Hex(0xFFF6D8, .75f);
        var picture = Data.icon.GetSprite() is { } icon
            ? Icons.Image(icon.Name, 230).On(Anchor.Top, y: 140)
            // The seller is visible down to the waist.
            : Icons.Image(Data.bankType == BankType.Cash ? "jeff" : "william", 330).In(Anchor.Bottom, new(0, 0, 0, -50));
        var stage = new Panel
        {
            With = [new PlateShape(Color.Hex(0xFFD36B), 26).Drawn(), new Mask()],
            Children = [rays.On(Anchor.Top, y: 160), picture]
        };
        if (!Data.poster.IsNull())
            ShowPoster(offer, stage).Forget();
        return stage;
    }

    static async Task ShowPoster(BankOfferPromoBehaviour offer, Panel stage)
    {
        var pictures = await offer.PreloadPromoAssets();
        if (!stage.IsDestroyed)
            stage.Add(new Picture { Texture = pictures.Get<Bitmap>(offer.Data.poster), TakesPointers = false }.In(Anchor.Fill));
    }

    Ribbon CreateTitle()
    {
        var title = new Ribbon("", Tone.Berry, 36, 340).Localized(Data.caption);
        title.Label.FontSize = Lettering.Fitting(title.Text, 36, 290);
        return title;
    }

    /// <summary>Creates a large field for the first item, and a row of small ones for the next items.</summary>
    static Column CreateItems(ItemStackPromo[] items)
    {
        var column = new Column { Gap = 10, Stretches = true };
        if (items.Length > 0)
            column.Add(CreateLargeItem(items[0]).Sized(height: ItemHeight));
        if (items.Length > 1)
            column.Add(new Row { Gap = 8, Children = [.. items.Skip(1).Take(MostSmallItems).Select(part => CreateSmallItem(part).Sized(126, ItemHeight))] });
        return column;
    }

    /// <summary>Shows an item with its amount. If the offer contains more than usual for the price, the usual amount is crossed out beside it.</summary>
    static Panel CreateLargeItem(ItemStackPromo part)
    {
        var row = new Row { Gap = 16, Align = new(.5f), Children = [Icons.Inline(part.item.GetIcon(), 118), Lettering.Plain($"{part.Amount:N0}", 52)] };
        if (part.oldAmount > 0)
            row.Add(new StruckText($"{part.oldAmount:N0}"));
        return Well(row.In(Anchor.Fill));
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
            amounts.Object.Scale = new(MathF.Min(1, 112 / (amount.Measure().X + old.Label.Measure().X)));
        }
        return Well(Icons.Image(part.item.GetIcon(), 92).On(Anchor.Top, y: 52), amounts.Sized(126, 36).On(Anchor.Top, y: 108));
    }

    static Panel Well(params ReadOnlySpan<UIComponent> content)
    {
        var well = new Panel { With = [new WellShape(Palette.Butter, Palette.Biscuit, 20).Drawn()] };
        well.Add(content);
        return well;
    }
}
