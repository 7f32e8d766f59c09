namespace Corvane.Gui.Spending;

/// <summary>A card of the bank for an amount of diamonds or coins.</summary>
public sealed class BankPackage : UIComponent
{
    public const float Height = 368;

    /// <summary>Replaces the price on a button during the purchase. It stays in this class because its translations have the class in their key.</summary>
    internal static readonly Lkey InProcess = "One moment...";

    /// <param name="rank">The number of smaller packages in the bank. A higher rank shows a larger picture.</param>
    /// <param name="buy">Starts the purchase. The task doesn't wait for its end.</param>
    public BankPackage(BankPackageData data, int rank, Func<BankPackageData, Task> buy)
    {
        var content = data.Rewards.Single();
        var picture = new CurrencyPile(content.currencyType, rank);
        var amount = Lettering.Outlined($"{content.amount:N0}", 46, content.IsCurrency(CurrencyType.Cash) ? Tone.Plum.Ink : Tone.Honey.Ink);
        BuyButton = PackageCostUpdater.CreateButton(data.productId, 36, () => buy(data));
        With = [new BlockShape(Palette.Card, 26, 7).Drawn()];
        Children = [picture.On(Anchor.Center, y: 74), amount.On(Anchor.Bottom, y: 134), AtLowerEdge(BuyButton)];
    }

    public BlockButton BuyButton { get; }

    /// <summary>Places the button of a card. The bank's last card, which shows more packages, has its button at the same position.</summary>
    internal static BlockButton AtLowerEdge(BlockButton button) => button.Sized(height: 78).In(Anchor.FillBottom, new(20, 0, 20, 21));

    /// <summary>Shows the price of a product in a text or on a button, and keeps it up to date. Another call replaces the product.</summary>
    internal static void SetPackageCost<T>(T text, string productId) where T : Component, ITextControl =>
        text.Object.GetOrAdd<PackageCostUpdater>().SetPackage(productId, price => text.Text = price);
}
