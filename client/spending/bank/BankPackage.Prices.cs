namespace Corvane.Gui.Spending;

// Shows the prices of the store's products, in the bank and on all other screens.
public sealed partial class BankPackage
{
    /// <summary>Replaces the price on a button during the purchase. It stays in this class because its translations have the class in their key.</summary>
    internal static readonly Lkey InProcess = "One moment...";

    /// <summary>Shows the price of a product in a text or on a button, and keeps it up to date. Another call replaces the product.</summary>
    internal static void SetPackageCost<T>(T text, string productId) where T : Component, ITextControl =>
        text.Object.GetOrAdd<PackageCostUpdater>().SetPackage(productId, price => text.Text = price);
}
