using Corvane.Kit;
using Corvane.Services;

namespace Corvane.Gui.Spending;

/// <summary>An amount of diamonds or coins: the more, the larger what they come in.</summary>
public sealed class BankPackage : UIComponent
{
    public const float Height = 368;

    static readonly Lkey InProcess = "One moment...";

    /// <param name="data">What it sells.</param>
    /// <param name="rank">How many cheaper ones there are.</param>
    /// <param name="buy">Called by its button.</param>
    public BankPackage(BankPackageData data, int rank, Func<BankPackageData, Task> buy)
    {
        bool isCash = data.BankType == BankType.Cash;
        BuyButton = CreateBuyButton(data.productId, 36, () => buy(data));
        BuyButton.Rect.Anchor = Anchor.FillBottom;
        (BuyButton.Rect.Size, BuyButton.Rect.Position) = (new(-40, 78), new(0, 21));
        var amount = Lettering.Outlined($"{data.Rewards.Sum(reward => reward.amount):N0}", 46, isCash ? Tone.Plum.Ink : Tone.Honey.Ink);
        (amount.Rect.Anchor, amount.Rect.Position) = (Anchor.Bottom with { Pivot = new(.5f) }, new(0, 134));
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 26, 7), TakesPointers = false }];
        Children = [new CurrencyPile(isCash ? CurrencyType.Cash : CurrencyType.Money, rank) { Rect = { Position = new(0, 74) } }, amount, BuyButton];
    }

    public BlockButton BuyButton { get; }

    /// <summary>With the price in the store. It says so while the store is busy.</summary>
    /// <param name="productId">The store's name of the product. <see cref="SetPackageCost"/> gives it another one.</param>
    /// <param name="size">Of its letters.</param>
    /// <param name="buy">Asks the store.</param>
    internal static BlockButton CreateBuyButton(string productId, float size, Func<Task> buy)
    {
        var button = new BlockButton(Tone.Honey, "", 22) { FontSize = size, IgnoresDoubleClicks = true };
        SetPackageCost(button, productId);
        button.Clicked = () => Buy().Forget();
        return button;

        async Task Buy()
        {
            button.Localized(InProcess);
            await buy();
            // The store couldn't even begin.
            if (!IAPManager.Instance.IsPurchaseInProgress)
                button.Alive()?.Object.Get<PackageCostUpdater>()!.UpdateView();
        }
    }

    /// <summary>Lets a text tell what the store asks for a product.</summary>
    internal static void SetPackageCost<T>(T text, string productId) where T : Component, ITextControl =>
        text.Object.GetOrAdd<PackageCostUpdater>().SetPackage(productId, price => text.Text = price);
}
