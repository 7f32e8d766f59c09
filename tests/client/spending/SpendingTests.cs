using Corvane.Gui.Spending;
using Corvane.Modules;
using Corvane.Spending;

namespace Corvane.Client.Tests;

/// <summary>Tests the questions that the game asks before the player spends something.</summary>
public sealed class SpendingTests : GameTests
{
    static ApprovePurchaseScreen Question => (ApprovePurchaseScreen)ScreenController.Instance.Peek()!;

    [Fact]
    public void DiamondsNeedAConfirmationUntilThePlayerTurnsItOff()
    {
        // New players aren't asked before they spend diamonds.
        Assert.True(App.Await(UserGlobal.EnsureEnough(ItemStack.Cash(3), LocationType.Main)));
        App.Await(Wait(new Status.UpdateCashConfirmSettings { cashSpendConfirm = true }));
        Assert.True(App.Await(UserGlobal.EnsureEnough(ItemStack.Money(3), LocationType.Main)));

        var refused = Ask();
        App.Click(Question.DontAskButton.Rect);
        Question.Close();
        Assert.False(App.Await(refused));
        Assert.True(Status.InstanceReadonly.cashSpendConfirm);

        var agreed = Ask();
        Assert.False(Question.DontAskButton.IsOn);
        App.Click(Question.DontAskButton.Rect);
        App.Click(Question.SpendButton.Rect);
        Assert.True(App.Await(agreed));
        App.Advance(1);
        Assert.False(Status.InstanceReadonly.cashSpendConfirm);
    }

    /// <summary>Players mustn't pay to finish something that is about to finish anyway.</summary>
    [Fact]
    public void ConfirmationClosesWhenNothingIsLeftToPayFor()
    {
        App.Await(Wait(new Status.UpdateCashConfirmSettings { cashSpendConfirm = true }));
        var end = Timestamp.Now + Duration.Minutes(2);
        var late = Ask(end);
        Game.Pass(Duration.Seconds(119));
        App.Click(Question.SpendButton.Rect);
        Assert.False(App.Await(late));

        var over = Ask(Timestamp.Now + Duration.Minutes(2));
        Game.Pass(Duration.Minutes(3));
        Assert.False(App.Await(over));
    }

    /// <summary>The screen of a new level can open above an offer that needs an even higher one.</summary>
    [Fact]
    public void OfferShowsTheLevelThatThePlayerReachesMeanwhile()
    {
        var needed = GameData.All<HydroplaneIslandData>().Select(island => island.GetRequirement()).First(one => one?.type == Requirement.Type.Level);
        App.Await(ScreenController.Screen<BuySomethingScreen>().Show(
            new BuySomethingData { header = GlobalKeys.Buy, buyButtonText = GlobalKeys.Buy, requirements = needed, place = (default, 9) }));
        var experience = ItemStack.Experience(Inventory.InstanceReadonly.MaxExperienceAtCurrentLevel);
        App.Await(new ChangeInventory { stacks = [experience] }.WaitForServerApprove());
        App.Await(new Inventory.LevelUpRequest().WaitForServerApprove());
        var tile = ScreenController.Instance.Peek()!.Object.GetBelow<NeedRequirement>()!;
        Assert.Contains($"{Inventory.InstanceReadonly.level}</color>/{needed!.value}", tile.Object.GetBelow<Label>()!.Text);
    }

    /// <summary>Compost makes a crop ripen sooner. The player must pay the price of the compost, not the price for finishing the crop immediately.</summary>
    [Fact]
    public void OnlyMissingCompostIsBoughtAndAtItsOwnPrice()
    {
        App.Await(Wait(new Status.UpdateCashConfirmSettings { cashSpendConfirm = true }));
        ItemStack[] compost = [ItemStack.Item(GameData.All<ItemData>().Single(item => item.name == "organic"), 3)];
        App.Await(new ChangeInventory { stacks = [compost[0].WithAmount(1)] }.WaitForServerApprove());
        int cash = Inventory.InstanceReadonly.cash, price = SharedUtils.GetMissingCashCost(compost);
        var end = Timestamp.Now + Duration.Hours(5);
        Assert.NotEqual(price, SharedUtils.GetSpeedupCashCost(end));
        var answer = UserGlobal.EnsureEnough(compost, LocationType.Recipe, end);
        App.Until(() => ScreenController.Instance.Peek() is NotEnoughResourcesPopup { Locked: false });
        App.Advance(1);
        App.Click(((NotEnoughResourcesPopup)ScreenController.Instance.Peek()!).BuyButton.Rect);
        App.Until(() => ScreenController.Instance.Peek() is ApprovePurchaseScreen { Locked: false });
        // The price of the compost doesn't change with time, unlike the price for finishing the crop.
        App.Advance(1.5f);
        Assert.Equal(($"{price}", GlobalKeys.Buy.ToString()), (Question.SpendButton.Price, Question.SpendButton.Text));
        App.Click(Question.SpendButton.Rect);
        Assert.True(App.Await(answer));
        Assert.Equal((cash - price, 3), (Inventory.InstanceReadonly.cash, Inventory.InstanceReadonly.Count(compost[0])));
    }

    Task<bool> Ask(Timestamp timeout = default)
    {
        var answer = UserGlobal.ConfirmCashSpend(3, timeout);
        App.Until(() => ScreenController.Instance.IsScreen<ApprovePurchaseScreen>());
        App.Advance(1);
        return answer;
    }

    static async Task Wait(RequestBase request) => await request;
}
