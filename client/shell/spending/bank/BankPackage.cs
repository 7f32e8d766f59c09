using Corvane.Kit;
using Corvane.Services;

namespace Corvane.Gui.Shell;

/// <summary>An amount of diamonds or coins: the more, the larger what they come in.</summary>
public sealed class BankPackage : UIComponent
{
    public const float Height = 368;

    static readonly Lkey InProcess = "In Process...";

    /// <summary>What lies in the picture, by the rank of the package: name, place from its middle, size, turn in degrees.</summary>
    static readonly (string Icon, float X, float Y, float Size, float Turn)[][] Piles =
    [
        [("", -34, -6, 96, 12), ("", 36, -14, 108, -8)],
        [("", 0, 34, 92, 0), ("", -62, -14, 96, 14), ("", 62, -12, 92, -14), ("", 2, -26, 108, 4)],
        [("Sack", 6, 14, 180, 0), ("", -74, -42, 84, 12), ("", 78, -46, 78, -10)],
        [("", -34, 54, 86, 14), ("", 38, 56, 86, -12), ("", 2, 66, 96, 0), ("Crate", 0, -12, 186, 0), ("", 96, -52, 72, -12)],
        [("Chest", 0, 14, 208, 0), ("", -44, 24, 80, 14), ("", 44, 24, 80, -14), ("", 0, 32, 92, 0), ("ChestFront", 0, 14, 208, 0), ("", -98, -54, 70, 10)],
        [("Sack", -108, 18, 138, 6), ("Crate", 108, 12, 140, 0), ("Chest", 0, 18, 222, 0), ("", -50, 32, 84, 14), ("", 50, 32, 84, -14), ("", 0, 48, 104, 0), ("ChestFront", 0, 18, 222, 0), ("", -112, -54, 72, 10), ("", 104, -56, 78, -10), ("", 66, -66, 64, 8)],
    ];

    /// <param name="data">What it sells.</param>
    /// <param name="rank">How many cheaper ones there are.</param>
    /// <param name="buy">Called by its button.</param>
    public BankPackage(BankPackageData data, int rank, Func<BankPackageData, Task> buy)
    {
        bool isCash = data.BankType == BankType.Cash;
        BuyButton = CreateBuyButton(data, 36, () => buy(data));
        BuyButton.Rect.Anchor = Anchor.FillBottom;
        (BuyButton.Rect.Size, BuyButton.Rect.Position) = (new(-40, 78), new(0, 21));
        var amount = Lettering.Outlined($"{data.Rewards.Sum(reward => reward.amount):N0}", 46, isCash ? Tone.Plum.Ink : Tone.Honey.Ink);
        (amount.Rect.Anchor, amount.Rect.Position) = (Anchor.Bottom with { Pivot = new(.5f) }, new(0, 134));
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 26, 7), TakesPointers = false }];
        Children = [new ShapeImage { Shape = new PlateShape(isCash ? Color.Hex(0xEFE4FA) : Color.Hex(0xFFF0C9), 98), TakesPointers = false, Rect = { Size = new(196), Position = new(0, 74) } }];
        foreach (var (icon, x, y, size, turn) in Piles[Math.Min(rank, Piles.Length - 1)])
        {
            var part = Icons.Image((isCash ? "cash" : "money") + icon, size);
            (part.Rect.Position, part.Object.Angles) = (new(x, y + 84), new(0, 0, turn));
            this.Add(part);
        }
        this.Add(amount, BuyButton);
    }

    public BlockButton BuyButton { get; }

    /// <summary>With the price in the store. It says so while the store is busy.</summary>
    internal static BlockButton CreateBuyButton(IPurchasable product, float size, Func<Task> buy)
    {
        string price = IAPManager.Instance.GetProduct(product)?.LocalizedPriceString ?? "???";
        var button = new BlockButton(Tone.Honey, price, 22) { FontSize = size, IgnoresDoubleClicks = true };
        button.Clicked = () => Buy().Forget();
        return button;

        async Task Buy()
        {
            button.Localized(InProcess);
            await buy();
            // The store couldn't even begin.
            if (!IAPManager.Instance.IsPurchaseInProgress)
                button.Alive()?.Localized((LString)price);
        }
    }
}
