using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the lunch table upriver, where the player exchanges food from the farm for energy.</summary>
public sealed class ExpeditionLunchTests : UpriverTests
{
    readonly ExpeditionFactoryScreen _table;
    readonly ENodeNeedResourcesBehaviour _lunches;

    /// <summary>Builds the table, and opens its screen with food for all lunches that the player orders here.</summary>
    public ExpeditionLunchTests()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = Upriver.level;
            wallet.SetItems(9, "bread", "cheese", "tomato");
        });
        new ExpeditionTrip(Game).GoToExpedition(energy: 20, all: true);
        Complete(CampQuest, Grass, Tent, LunchTable);
        App.Until(() => FindLunches() != null);
        _lunches = FindLunches()!;

        var table = Find(_lunches.Node.sceneRef);
        ScreenController.Screen<ExpeditionFactoryScreen>().Show(new ExpeditionFactoryScreen.Data(table, _lunches)).Forget();
        _table = WaitFor<ExpeditionFactoryScreen>();

        static ENodeNeedResourcesBehaviour? FindLunches() =>
            ExpeditionSystem.Here!.GetActiveNodes<ENodeNeedResourcesBehaviour>().SingleOrDefault(node => node.Node == Upriver[Lunches]);
    }

    /// <summary>The slot with all lunches that are ready. If none is ready, the slot with the next one, which can be sped up.</summary>
    CraftSlotView FirstSlot => _table.Slots.First();

    /// <summary>The price in diamonds for finishing the next lunch at once.</summary>
    int SpeedupPrice => SharedUtils.GetSpeedupCashCost(_lunches.NextFinish, SpeedupType.Expedition);

    /// <summary>The energy of a collected lunch flies to the counter at the top of the screen.</summary>
    [Fact]
    public void LunchGivesEnergy()
    {
        OrderLunches(1);
        WaitForFirstLunch();
        int before = Inventory.InstanceReadonly.expeditionEnergy;
        int energy = _lunches.CurrentStep.rewards.Single(reward => reward.IsCurrency(CurrencyType.ExpeditionEnergy)).amount;
        App.Click(FirstSlot.CollectButton.Rect);
        App.Until(() => Inventory.InstanceReadonly.expeditionEnergy == before + energy);
        Assert.True(_table.Object.GetBelow<ExpeditionEnergyCount>()!.Object.IsLive);
        App.Until(() => !DropSystem.Active);
    }

    /// <summary>One lunch is ready, and the player speeds up the next one. The confirmation must show the price that the player then pays.</summary>
    [Fact]
    public void LunchCanBeSpedUpWhileAnotherIsReady()
    {
        App.Await(new Status.UpdateCashConfirmSettings { cashSpendConfirm = true }.WaitForServerApprove());
        OrderLunches(2);
        WaitForFirstLunch();
        int cash = Inventory.InstanceReadonly.cash, price = SpeedupPrice;
        App.Click(_table.Slots.ElementAt(1).SpeedupButton.Rect);
        var confirm = WaitFor<ApprovePurchaseScreen>().SpendButton;
        Assert.Equal($"{price}", confirm.Price);

        App.Click(confirm.Rect);
        App.Until(() => _lunches.Progress is { progress: 2, finishTime.IsNull: true });
        Assert.Equal(cash - price, Inventory.InstanceReadonly.cash);
    }

    /// <summary>After the first click, the speedup button of the next lunch is under the pointer.</summary>
    /// <param name="isReady">Whether the first lunch is ready, so that the first click collects it and costs nothing.</param>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void DoubleClickPaysForOneLunchAtMost(bool isReady)
    {
        OrderLunches(3);
        var button = App.Center(FirstSlot.SpeedupButton.Rect);
        if (isReady)
            WaitForFirstLunch();
        Assert.Equal(isReady, FirstSlot.CollectButton.Object.IsLive);
        int price = isReady ? 0 : SpeedupPrice;
        int cash = Inventory.InstanceReadonly.cash;
        App.Click(button);
        App.Advance(.4f);
        App.Click(button);
        App.Advance(1);
        Assert.Equal(cash - price, Inventory.InstanceReadonly.cash);
        Assert.True(FirstSlot.SpeedupButton.Object.IsLive);
    }

    void OrderLunches(int count)
    {
        for (int ordered = 1; ordered <= count; ordered++)
        {
            App.Click(_table.Recipe.Object.GetBelow<Kit.ItemTile>()!.Rect);
            App.Until(() => _lunches.Progress?.ConsumedSteps == ordered);
        }
    }

    void WaitForFirstLunch()
    {
        Game.GoTo(_lunches.Progress!.finishTime + Duration.Seconds(1));
        App.Until(() => FirstSlot.CollectButton.Object.IsLive);
    }
}
