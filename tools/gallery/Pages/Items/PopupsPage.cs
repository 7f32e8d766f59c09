/*
 * Offers buttons that open popups about missing items, messages and loading screens. Each button
 * hands its call to Open as a function, so nothing appears before a click, and the resulting task
 * is forgotten instead of awaited. The loading screens have no work behind them: ShowLoading feeds
 * them an invented progress.
 */
using Corvane.Gui.Spending;

namespace Corvane.Gallery;

public sealed class PopupsPage : GamePage
{
    /// <summary>
    /// One text in three languages, so that the question can be seen in Latin, Cyrillic and
    /// Japanese letters.
    /// </summary>
    static readonly SampleText Long = new(
        "Noor will understand. A new order arrives in 15 minutes, and with some luck it brings more coins than this one.",
        "Нур поймёт. Новый заказ придёт через 15 минут, и, если повезёт, за него заплатят больше монет, чем за этот.",
        "ヌールはわかってくれます。新しい注文は15分後に届きます。運がよければ、今回より多くのコインがもらえるでしょう。");

    [Template("Gallery/Items/Popups")]
    public static async Task<PopupsPage> Create()
    {
        await SampleGame.StartAsync();
        return new();
    }

    protected override void Fill()
    {
        ItemStack[] materials = [SampleGame.Goods("plank", 8), SampleGame.Goods("wheat", 5), SampleGame.Goods("brick", 5), SampleGame.Goods("glass", 3)];
        ItemStack[] many = [.. materials, SampleGame.Goods("strawberryJam", 2), SampleGame.Goods("paperLantern", 1), SampleGame.Goods("bread", 12)];
        // The button for materials opens a different popup with the same four stacks as the first
        // button, so the two can be compared.
        Add("Missing items", Line(
            Open("Things", () => NotEnoughResourcesPopup.Show(new(materials, withInventory: true))),
            Open("Many things", () => NotEnoughResourcesPopup.Show(new(many, withInventory: true))),
            Open("Coins", () => NotEnoughResourcesPopup.Show(new([ItemStack.Money(1200)], withInventory: true))),
            Open("Compasses", () =>
                NotEnoughResourcesPopup.Show(new([ItemStack.SpecialItem(ArchitectureBureauData.Instance.silverCompass, 4)], withInventory: true))),
            Open("Materials", () => ScreenController.Screen<NeedResourcesPopup>().Show(new NeedResourcesPopup.PopupData(materials)).WaitForClose())));
        Add("Messages", Line(
            Open("Message", () => MessageBoxPopup.ShowMessage(GlobalKeys.DisconnectMessage)),
            Open("Question", () => MessageBoxPopup.ShowYesNo(Long)),
            Open("Short", () => MessageBoxPopup.ShowOk(GlobalKeys.Reward)),
            Open("Consent", () => ScreenController.Screen<GDPRScreen>().Show().WaitForClose()),
            Open("Purchase", () => ScreenController.Screen<ApprovePurchaseCancelScreen>().Show().WaitForClose())));
        Add("Loading", Line(
            Open("The town", () => ShowLoading(useDefaultLoader: true)),
            Open("A journey", () => ShowLoading(useDefaultLoader: false))));
    }

    static async Task ShowLoading(bool useDefaultLoader)
    {
        var progress = new LoadingProgress(0);
        // The using declaration disposes the returned handle when the method ends, even after an
        // exception, so the handle must stay in scope until the loop is done.
        using var covered = LoadingScreen.Show(progress, useDefaultLoader, out var screen);
        screen.ShowHints();
        for (float mark = 0; mark <= 1; mark += .1f)
        {
            progress.SetProgress(mark);
            // Keeps each mark on the screen for a while; without the wait the loop would run
            // through at once.
            await Wait.RealSeconds(.6f);
        }
    }

    static BlockButton Open(string text, Func<Task> open) => new(Tone.Leaf, text) { Clicked = () => open().Forget(), Rect = { Size = new(260, 90) } };
}
