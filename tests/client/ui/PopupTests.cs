/*
 * Plays through the popups that offer missing items, and through message boxes and error alerts,
 * by clicking and pressing keys as a player would. A test usually starts a popup without awaiting
 * it, advances the app until the popup accepts input, acts on the topmost screen, and only then
 * awaits the answer. The answer is true if the player has the items in the end, and false if the
 * popup was closed without them. Wallet and MainButton look up the current state at each use, so
 * values from before a purchase are kept in locals.
 */
using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;
using static Corvane.Gui.MessageBoxPopup;
using static Corvane.Gui.Spending.NotEnoughResourcesPopup;
using Missing = Corvane.Gui.Spending.NotEnoughResourcesPopup.ScreenType;

namespace Corvane.Client.Tests;

/// <summary>Tests popups that sell missing items, and message boxes.</summary>
public sealed class PopupTests : GameTests
{
    /// <summary>
    /// Evaluated at each use. A number that is compared after a purchase must be copied first, as
    /// the tests do with the cash.
    /// </summary>
    static Inventory Wallet => Inventory.InstanceReadonly;

    [Fact]
    public void MissingItemsAreBoughtOnceAndTheActionContinues()
    {
        // The 300 coins of a new player cover the 100 here, so only planks and wheat are missing
        // and the popup lists two items.
        ItemStack[] cost = [Goods("plank", 3), Goods("wheat", 8), ItemStack.Money(100)];
        int cash = Wallet.cash, price = SharedUtils.GetMissingCashCost(cost);
        var answer = UserGlobal.EnsureEnough(cost, LocationType.Farm);
        App.Advance(1);
        Assert.Equal(2, Top.Object.AllBelow<NeedItemStackFull>().ToArray().Length);
        var (popup, buy) = (Top, MainButton);
        float height = popup.Object.GetBelow<Popup>()!.Rect.Size.Y;
        App.Click(buy.Rect);
        // The second click goes to the place where the button was, while the popup is closing. If
        // it bought again, the cash would fall by more than one price.
        App.Click(App.Center(buy.Rect));
        Assert.True(App.Await(answer));
        // The popup has kept its contents and its size while it was closing.
        Assert.Equal((2, height), (popup.Object.AllBelow<NeedItemStackFull>().ToArray().Length, popup.Object.GetBelow<Popup>(inactive: true)!.Rect.Size.Y));
        Assert.Equal((cash - price, true), (Wallet.cash, Wallet.Enough(cost)));
        App.Advance(1);
        Assert.IsType<MainScreen>(Top);
    }

    [Fact]
    public void PlayerWithoutDiamondsBuysNothing()
    {
        int cash = Wallet.cash;
        // The price of 500 planks exceeds the player's cash, so the buy button leads to the popup
        // for missing cash. Leaving that one must end the whole request with false, with no cash
        // spent and no planks received.
        var answer = UserGlobal.EnsureEnough([Goods("plank", 500)], LocationType.Farm);
        App.Advance(1);
        App.Click(MainButton.Rect);
        App.Advance(1);
        Assert.Equal(Missing.NotEnoughCash, Assert.IsType<NotEnoughResourcesPopup>(Top).NotEnoughScreenType);
        App.Press(Key.Escape);
        Assert.False(App.Await(answer));
        Assert.Equal((cash, 0), (Wallet.cash, Wallet.Count(Goods("plank", 1))));
    }

    /// <summary>A player who buys planks for a house first might not have the coins for the house afterwards.</summary>
    [Fact]
    public void MissingCoinsAreOfferedBeforeMissingItems()
    {
        int cash = Wallet.cash;
        // One coin more than the player has. EnsureEnough offers the coins although the planks
        // come first in the list.
        var answer = UserGlobal.EnsureEnough([Goods("plank", 2), ItemStack.Money(Wallet.money + 1)], LocationType.City);
        App.Advance(1);
        Assert.Equal(Missing.NotEnoughMoney, Assert.IsType<NotEnoughResourcesPopup>(Top).NotEnoughScreenType);
        App.Press(Key.Escape);
        Assert.False(App.Await(answer));
        App.Advance(1);
        Assert.IsType<MainScreen>(Top);
        Assert.Equal(cash, Wallet.cash);
    }

    [Fact]
    public void NothingIsOfferedThatThePlayerHasOrGetsSoon()
    {
        // The wallet counts here and holds 300 coins, so the answer is true without a popup.
        Assert.True(App.Await(Show(new([ItemStack.Money(300)], withInventory: true))));
        // The wallet is left out, so the coin is missing. But the timeout is only 2 seconds away,
        // so the answer is false and no popup opens.
        Assert.False(App.Await(Show(new([ItemStack.Money(1)], withInventory: false, timeout: Timestamp.Now + Duration.Seconds(2)))));
        Assert.IsType<MainScreen>(Top);

        // With 10 seconds left, the popup does open. One second passes in the wait below and nine
        // more in Game.Pass, and then it must close by itself with false.
        var answer = Show(new([Goods("plank", 3)], withInventory: true, timeout: Timestamp.Now + Duration.Seconds(10)));
        App.Advance(1);
        Assert.False(answer.IsCompleted);
        Game.Pass(Duration.Seconds(9));
        Assert.False(App.Await(answer, limit: 1));
    }

    [Fact]
    public void FirstMissingItemDecidesWhatIsOffered()
    {
        // These needs go directly to Show, where their order matters: a plank before a ruby gives
        // the default popup without a button, and a ruby before a plank gives the ruby popup with
        // one.
        var (items, bureau) = (GlobalConfigs.Instance.items, ArchitectureBureauData.Instance);
        (Missing Type, bool HasButton, ItemStack[] Needs)[] cases =
        [
            (Missing.Default, true, [Goods("plank", 1), Goods("brick", 1)]),
            // The popup can't sell all missing items, because rubies are not for sale. So it has no buy button.
            (Missing.Default, false, [Goods("plank", 1), ItemStack.SpecialItem(items.ruby, 1)]),
            (Missing.Default, true, [ItemStack.ExpeditionEnergy(40)]),
            (Missing.NotEnoughMoney, true, [ItemStack.Money(5000)]),
            (Missing.NotEnoughCash, true, [ItemStack.Cash(5000)]),
            (Missing.NotEnoughRuby, true, [ItemStack.SpecialItem(items.ruby, 1), Goods("plank", 1)]),
            (Missing.NotEnoughGoldenFeed, true, [ItemStack.SpecialItem(items.goldenFeed, 1)]),
            (Missing.NotEnoughCompasses, true, [ItemStack.SpecialItem(bureau.goldCompass, 1)]),
        ];
        foreach (var (type, hasButton, needs) in cases)
        {
            var answer = Show(new(needs, withInventory: true));
            App.Advance(.6f);
            var popup = Assert.IsType<NotEnoughResourcesPopup>(Top);
            Assert.Equal((type, hasButton), (popup.NotEnoughScreenType, popup.Object.GetBelow<BlockButton>() != null));
            // Closing in code counts as a refusal. The answer is awaited before the next case, so
            // that the next popup doesn't open while this one is still pending.
            popup.Close();
            Assert.False(App.Await(answer));
        }
    }

    [Fact]
    public void MissingItemsCanBeBoughtOneByOne()
    {
        var opening = ScreenController.Screen<NeedResourcesPopup>().Show(new NeedResourcesPopup.PopupData([Goods("plank", 2), Goods("brick", 1)]));
        App.Await(opening);
        // The popup ignores clicks for a moment, in case of a double click.
        App.Advance(.6f);
        // The first entry is the planks. Its button buys both missing planks at once, but not the
        // brick.
        App.Click(Top.Object.GetBelow<NeedItemStackFull>()!.Object.GetBelow<BlockButton>()!.Rect);
        App.Advance(.5f);
        Assert.Equal((2, 0), (Wallet.Count(Goods("plank", 1)), Wallet.Count(Goods("brick", 1))));
        // The entry stays in the list after the purchase, but no longer has a button.
        Assert.Null(Top.Object.GetBelow<NeedItemStackFull>()!.Object.GetBelow<BlockButton>());
    }

    [Fact]
    public void PopupShrinksWhenEverythingHasArrived()
    {
        ExpeditionResourcesPopup.Show(new([Goods("plank", 1)])).Forget();
        App.Advance(1);
        var popup = Top.Object.GetBelow<Popup>()!.Rect;
        float height = popup.Height;
        // Adds the plank directly to the inventory, without a click in the popup, which must
        // notice the change by itself.
        new Inventory.Buy { stacks = [Goods("plank", 1)], location = LocationType.Main }.Run();
        App.Advance(.2f);
        // The popup must lose at least 150 of its height, but keep at least 200 for its remaining
        // parts.
        Assert.InRange(popup.Height, 200, height - 150);
    }

    [Fact]
    public void EachMessageBoxReturnsItsOwnResult()
    {
        var first = ShowYesNo(GlobalKeys.Reward);
        App.Advance(.6f);
        // The second box is requested while the first is still open. The click below must answer
        // the first, and Escape later the second.
        var second = ShowYesNo(GlobalKeys.Attention);
        App.Advance(.6f);
        App.Click(MainButton.Rect);
        Assert.Equal(ButtonIds.Ok, App.Await(first, limit: 2));
        App.Advance(.6f);
        Assert.False(second.IsCompleted);
        App.Press(Key.Escape);
        Assert.Equal(ButtonIds.Cancel, App.Await(second, limit: 2));
    }

    [Fact]
    public void MessageDuringTheClosingOfAnotherLeavesTheMainScreenOpen()
    {
        var first = ShowOk(GlobalKeys.Reward);
        App.Advance(.6f);
        App.Click(MainButton.Rect);
        // Short enough that the first box is still closing when the second is requested.
        App.Advance(.05f);
        var second = ShowOk(GlobalKeys.Attention);
        App.Await(first, limit: 2);
        App.Advance(.6f);
        App.Click(MainButton.Rect);
        App.Await(second, limit: 2);
        App.Advance(.6f);
        Assert.IsType<MainScreen>(Top);
    }

    [Fact]
    public void OnlyTheMainButtonConfirms()
    {
        (Mode Mode, Action Close, ButtonIds Answer)[] cases =
        [
            (Mode.YesNo, () => App.Click(MainButton.Rect), ButtonIds.Ok),
            (Mode.YesNo, () => App.Press(Key.Escape), ButtonIds.Cancel),
            (Mode.YesNo, () => App.Click(new Vector2(20, 20)), ButtonIds.Cancel),
            (Mode.YesNo, () => ScreenController.Instance.CloseAllScreens(), ButtonIds.Cancel),
            (Mode.Ok, () => App.Press(Key.Escape), ButtonIds.Ok),
            (Mode.Ok, () => App.Click(new Vector2(20, 20)), ButtonIds.Cancel),
        ];
        // The two modes differ in what Escape means: it cancels a question, but confirms a box
        // with a single button. A click beside the box cancels both.
        foreach (var (mode, close, answer) in cases)
        {
            var asked = mode == Mode.Ok ? ShowOk(GlobalKeys.Reward) : ShowYesNo(GlobalKeys.Reward, outsideClick: true);
            App.Advance(.6f);
            close();
            Assert.Equal(answer, App.Await(asked, limit: 2));
            // Lets the closed box disappear before the next case opens another.
            App.Advance(.3f);
        }
    }

    /// <summary>
    /// The codes lie on both sides of each boundary: 1000 still has the system title, 1001 and 2000
    /// the one for lost connections, 2001 and 3000 the one for technical difficulties, and 3001 the
    /// system title again.
    /// </summary>
    [Fact]
    public void ErrorMessageHasTheTitleOfItsKindAndItsCode()
    {
        (int Code, Lkey Title)[] cases =
        [
            (1000, GlobalKeys.SystemErrorTitle), (1001, GlobalKeys.DisconnectTitle), (2000, GlobalKeys.DisconnectTitle),
            (2001, GlobalKeys.TechnicalDifficultiesTitle), (3000, GlobalKeys.TechnicalDifficultiesTitle), (3001, GlobalKeys.SystemErrorTitle),
        ];
        var (title, message) = ("", "");
        // Stands in for the device's dialog: it records what would be shown and answers at once,
        // so the alerts below can be awaited without a click.
        MobileNative.Script = (shownTitle, shownMessage) =>
        {
            (title, message) = (shownTitle, shownMessage);
            return MobileNative.ButtonCode.Ok;
        };
        try
        {
            foreach (var (code, words) in cases)
            {
                App.Await(Alert.ShowAlertWithSupport(code));
                Assert.Equal(words.ToString(), title);
                Assert.EndsWith($" [{code}]", message);
            }
            App.Await(Alert.AlertWithFatalError(new InvalidOperationException("Lost")));
            // An exception has no code, so the message must not end with one in brackets.
            Assert.DoesNotContain("[", message);
        }
        finally
        {
            // The script is static and would otherwise answer the dialogs of later tests.
            MobileNative.Script = null;
        }
    }

    /// <summary>The last button of the popup, which is on the right.</summary>
    static BlockButton MainButton => Top.Object.AllBelow<BlockButton>().ToArray()[^1];

    /// <summary>
    /// Throws if no item has this name.
    /// </summary>
    static ItemStack Goods(string name, int amount) => ItemStack.Item(GameData.All<ItemData>().First(item => item.name == name), amount);
}
