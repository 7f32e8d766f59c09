using Corvane.Events;
using Corvane.Gui.Events;
using Corvane.Kit;

namespace Corvane.Gui.Spending;

/// <summary>A card of the bank for a special offer. Shows the remaining time if the offer has a time limit.</summary>
public sealed class BankOfferPackage : UIComponent
{
    public const float Width = 445;

    /// <summary>The highest number of items that are shown below the first one.</summary>
    const int MostThings = 3;

    /// <param name="offer">The offer.</param>
    /// <param name="buy">Called when the player clicks the price.</param>
    /// <param name="explain">Called when the player clicks the info button.</param>
    public BankOfferPackage(BankOfferPromoBehaviour offer, Func<BankOfferPromoBehaviour, Task> buy, Func<BankOfferPromoBehaviour, Task> explain)
    {
        var data = Data = offer.Data;
        var stage = new Panel { With = [new ShapeImage { Shape = new PlateShape(Color.Hex(0xFFD36B), 26), TakesPointers = false }, new Mask()] };
        var rays = Icons.Image("fx-rays", 900);
        rays.Color = Color.Hex(0xFFF6D8, .75f);
        var picture = data.icon.GetSprite() is { } icon
            ? Icons.Image(icon.Name, 230).Around(Width / 2, 140)
            : Icons.Image(data.bankType == BankType.Cash ? "jeff" : "william", 330).OnFoot(Width / 2, 350);
        stage.Add(rays.Around(Width / 2, 160), picture);
        if (!data.poster.IsNull())
            ShowPoster(offer, stage).Forget();
        var title = new Ribbon("", Tone.Berry, 36, 340).Localized(data.caption);
        title.Label.FontSize = Placing.Fitting(title.Text, 36, 290);
        Rect.Size = new(Width, 2 * BankPackage.Height + 22);
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 30, 8) { Ring = Tone.Honey.Face }, TakesPointers = false }];
        this.Add(stage.At(0, 0, Width, 300), title.Around(Width / 2, 300));
        if (data.ticketType == PromoTicketType.More)
        {
            var more = new PromoTicket();
            more.SetTicket(data.ticketType, data.ticketParam);
            this.Add(more.Around(Width - 78, 216));
        }
        if (offer.TimeRange is { } range)
        {
            var time = new TimeLabel(color: Palette.Cocoa);
            time.Localized(new LTimeLeft(range.end));
            var pill = new Pill(40, time);
            (pill.Rect.Anchor, pill.Rect.Position) = (Anchor.TopRight, new(-14, -14));
            this.Add(pill);
        }
        ItemStackPromo[] things = [.. data.Items.Where(part => part.Exists)];
        if (things.Length > 0)
            AddFirst(things[0]);
        for (int i = 1; i < things.Length && i <= MostThings; i++)
            this.Add(CreateThing(things[i]).At(24 + (i - 1) * 134, 500, 126, 128));
        BuyButton = BankPackage.CreateBuyButton(data.productId, 46, () => buy(offer));
        this.Add(BuyButton.At(24, 640, Width - 48, 92));
        // These offers have no info button: the season pass is explained on a screen of its own, and coins and diamonds need no explanation.
        if (data is SeasonPassBankOfferPromoData || !things.Any(part => part.item.IsAnyItem))
            return;
        InfoButton = new(Tone.Sky, "info", 30) { Clicked = () => explain(offer).Forget() };
        this.Add(InfoButton.Around(44, 44));
    }

    public BankOfferPromoData Data { get; }

    public BlockButton BuyButton { get; }

    /// <summary>Shows everything that the offer contains. Null if there is nothing to explain.</summary>
    public RoundButton? InfoButton { get; }

    /// <summary>Covers the icon or the seller with the offer's poster, once that has loaded.</summary>
    static async Task ShowPoster(BankOfferPromoBehaviour offer, Panel stage)
    {
        var pictures = await offer.PreloadPromoAssets();
        if (!stage.IsDestroyed)
            stage.Add(new Picture { Texture = pictures.Get<Bitmap>(offer.Data.poster), TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } });
    }

    /// <summary>Shows the first item with its amount. If the offer contains more than usual for the price, the usual amount is crossed out beside it.</summary>
    void AddFirst(ItemStackPromo part)
    {
        var well = Well();
        var row = new Panel
        {
            With = [new Row { Gap = 16, Align = new(.5f) }],
            Rect = { Anchor = Anchor.Fill, Margins = 0 },
            Children = [Icons.Inline(part.item.GetIcon(), 118), Lettering.Plain($"{part.Amount:N0}", 52)]
        };
        if (part.oldAmount > 0)
            row.Add(new StruckText($"{part.oldAmount:N0}"));
        well.Add(row);
        this.Add(well.At(24, 362, Width - 48, 128));
    }

    static Panel CreateThing(ItemStackPromo part)
    {
        var (well, amount) = (Well(), Lettering.Plain($"{part.Amount:N0}", 28));
        well.Add(Icons.Image(part.item.GetIcon(), 92).Around(63, 52));
        if (part.oldAmount == 0)
        {
            well.Add(amount.Around(63, 108));
            return well;
        }
        var old = new StruckText($"{part.oldAmount:N0}", 24);
        var row = new Panel { With = [new Row { Gap = 4, Align = new(.5f) }], Children = [amount, old] };
        row.Object.Scale = new(MathF.Min(1, 112 / (amount.Measure().X + old.Label.Measure().X)));
        well.Add(row.Around(63, 108, 126, 36));
        return well;
    }

    static Panel Well() => new() { With = [new ShapeImage { Shape = new WellShape(Palette.Butter, Palette.Biscuit, 20), TakesPointers = false }] };
}
