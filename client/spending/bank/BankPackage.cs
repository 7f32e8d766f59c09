namespace Corvane.Gui.Spending;

/// <summary>A card of the bank for an amount of diamonds or coins.</summary>
public sealed class BankPackage : UIComponent
{
    public const float Height = 368;

    /// <summary>Replaces the price of any product while the player is buying it. It stays here because its translations have this class in their key.</summary>
    internal static readonly Lkey InProcess = "One moment...";

    /// <param name="rank">The number of smaller packages in the bank. A higher rank shows a larger picture.</param>
    /// <param name="buy">Starts the purchase. The task doesn't wait for its end.</param>
    public BankPackage(BankPackageData data, int rank, Func<BankPackageData, Task> buy)
    {
        bool isCash = data.BankType == BankType.Cash;
        BuyButton = PackageCostUpdater.CreateButton(data.productId, 36, () => buy(data));
        var amount = Lettering.Outlined($"{data.Rewards.Sum(reward => reward.amount):N0}", 46, isCash ? Tone.Plum.Ink : Tone.Honey.Ink);
        With = [new BlockShape(Palette.Card, 26, 7).Drawn()];
        Children =
        [
            new CurrencyPile(isCash ? CurrencyType.Cash : CurrencyType.Money, rank).On(Anchor.Center, y: 74),
            amount.On(Anchor.Bottom, y: 134),
            BuyButton.Sized(height: 78).In(Anchor.FillBottom, new(20, 0, 20, 21))
        ];
    }

    public BlockButton BuyButton { get; }

    /// <summary>Shows the store's price for any product in a text, also outside the bank, and keeps it up to date.</summary>
    internal static void SetPackageCost<T>(T text, string productId) where T : Component, ITextControl =>
        text.Object.GetOrAdd<PackageCostUpdater>().SetPackage(productId, price => text.Text = price);
}
