using Corvane.Gui.Spending;
using Corvane.Modules;
using Corvane.Spending;

namespace Corvane.Client.Tests;

/// <summary>Tests the questions that the game asks before the player spends diamonds.</summary>
public sealed class SpendingTests : GameTests
{
    [Fact]
    public void DiamondsNeedAConfirmationUntilThePlayerTurnsItOff()
    {
        // New players aren't asked before they spend diamonds.
        Assert.True(App.Await(UserGlobal.EnsureEnough(ItemStack.Cash(3), LocationType.Main)));
        RequireConfirmation();
        Assert.True(App.Await(UserGlobal.EnsureEnough(ItemStack.Money(3), LocationType.Main)));

        // The player's choice doesn't count if they close the question instead of paying.
        var (refused, question) = AskToSpend();
        App.Click(question.DontAskButton.Rect);
        question.Close();
        Assert.False(App.Await(refused));
        Assert.True(Status.InstanceReadonly.cashSpendConfirm);

        (var agreed, question) = AskToSpend();
        Assert.False(question.DontAskButton.IsOn);
        App.Click(question.DontAskButton.Rect);
        App.Click(question.SpendButton.Rect);
        Assert.True(App.Await(agreed));
        App.Advance(1);
        Assert.False(Status.InstanceReadonly.cashSpendConfirm);
    }

    /// <summary>Players mustn't pay to finish something that is about to finish anyway.</summary>
    [Fact]
    public void ConfirmationClosesWhenNothingIsLeftToPayFor()
    {
        RequireConfirmation();
        var (late, question) = AskToSpend(end: Timestamp.Now + Duration.Minutes(2));
        // One second is left.
        Game.Pass(Duration.Seconds(119));
        App.Click(question.SpendButton.Rect);
        Assert.False(App.Await(late));

        var (tooLate, _) = AskToSpend(end: Timestamp.Now + Duration.Minutes(2));
        Game.Pass(Duration.Minutes(3));
        Assert.False(App.Await(tooLate));
    }

    /// <summary>Compost makes a crop ripen sooner. The player must pay the price of the compost, not the price for finishing the crop immediately.</summary>
    [Fact]
    public void OnlyMissingCompostIsBoughtAndAtItsOwnPrice()
    {
        RequireConfirmation();
        var compost = ItemStack.Item(GameData.All<ItemData>().Single(item => item.name == "organic"), 3);
        App.Await(new ChangeInventory { stacks = [compost.WithAmount(1)] }.WaitForServerApprove());
        int cash = Inventory.InstanceReadonly.cash, price = SharedUtils.GetMissingCashCost([compost]);
        var ripe = Timestamp.Now + Duration.Hours(5);
        Assert.NotEqual(price, SharedUtils.GetSpeedupCashCost(ripe));

        var answer = UserGlobal.EnsureEnough([compost], LocationType.Recipe, ripe);
        App.Click(WaitFor<NotEnoughResourcesPopup>().BuyButton.Rect);
        var question = WaitFor<ApprovePurchaseScreen>();
        // The price of the compost doesn't change with time, unlike the price for finishing the crop.
        App.Advance(.5f);
        Assert.Equal($"{price}", question.SpendButton.Price);
        Assert.Equal(GlobalKeys.Buy.ToString(), question.SpendButton.Text);
        App.Click(question.SpendButton.Rect);
        Assert.True(App.Await(answer));
        Assert.Equal(cash - price, Inventory.InstanceReadonly.cash);
        Assert.Equal(3, Inventory.InstanceReadonly.Count(compost));
    }

    /// <summary>Chooses in the settings that the game asks before the player spends diamonds.</summary>
    void RequireConfirmation()
    {
        var request = new Status.UpdateCashConfirmSettings { cashSpendConfirm = true };
        App.Await(request.WaitForServerApprove());
    }

    /// <summary>Asks whether the player wants to spend three diamonds. Returns the answer, when there is one, and the open question.</summary>
    /// <param name="end">The time at which the player gets the same without diamonds, or none.</param>
    (Task<bool> Answer, ApprovePurchaseScreen Question) AskToSpend(Timestamp end = default)
    {
        var answer = UserGlobal.ConfirmCashSpend(3, end);
        App.Until(() => ScreenController.Instance.IsScreen<ApprovePurchaseScreen>());
        App.Advance(1);
        return (answer, (ApprovePurchaseScreen)Top);
    }
}
