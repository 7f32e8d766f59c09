using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the panel of a factory, in which the player fills the queue, buys slots for it, and speeds up production.</summary>
public sealed class FactoryPanelTests : FactoryGameTests
{
    [Fact]
    public void AllSlotsOfAQueueCanBeBoughtInThePanel()
    {
        StartWithBakery();
        var recipes = Bakery.Recipes!;
        for (int slotCount = recipes.slotCount; slotCount < recipes.MaxSlotCount; slotCount++)
        {
            BuySlot();
            Assert.Equal(slotCount + 1, recipes.slotCount);
        }
        // The machine shows the first slot, and the panel doesn't offer any more.
        Assert.Equal(recipes.slotCount - 1, Panel.Queue.Count());
    }

    /// <summary>Players buy a slot to use it immediately. Only the second click of a double click is ignored, so that it hits nothing else.</summary>
    [Fact]
    public void BoughtSlotCanBeFilledImmediately()
    {
        StartWithBakery();
        int slotCount = Bakery.Recipes!.slotCount;
        Bake(slotCount);
        ShowPriceOfNextSlot();
        var buy = App.Center(Panel.BuyTooltip.BuyButton.Rect);
        App.Click(buy);
        App.Advance(.1f);
        App.Click(buy);
        App.Advance(.15f);
        App.Click(App.Center(Panel.MakeButton.Rect));
        App.Advance(1);
        Assert.Equal(slotCount + 1, Bakery.Recipes.slotCount);
        Assert.Equal(slotCount + 1, CountQueuedBreads());
    }

    /// <summary>The player pays diamonds to finish the current product, and can add the next ones to the queue immediately.</summary>
    [Fact]
    public void NextProductCanBeStartedRightAfterASpeedup()
    {
        StartWithBakery();
        Bake(1);
        App.Advance(1);
        App.Click(Panel.Machine.SpeedupButton.Rect);
        App.Advance(.1f);
        for (int count = 1; count <= 2; count++)
        {
            App.Click(App.Center(Panel.MakeButton.Rect));
            Assert.Equal(count, CountQueuedBreads());
        }
        // The click has interrupted the animation in which the queue moves up.
        var slot = Panel.Queue.First();
        Assert.Equal(App.Center(slot.Rect), App.Center(slot.Object.GetBelow<Image>()!.Rect));
    }

    [Fact]
    public void DoubleClickSpeedsUpOnlyOneProduct()
    {
        StartWithBakery();
        Bake(2);
        App.Advance(1);
        int cash = Inventory.InstanceReadonly.cash, price = SharedUtils.GetSpeedupCashCost(Bakery.Recipes!.FinishTime);
        var speedup = Panel.Machine.SpeedupButton.Rect;
        App.Click(speedup);
        App.Click(App.Center(speedup));
        App.Advance(1);
        Assert.Equal(1, BreadCount);
        Assert.Equal(cash - price, Inventory.InstanceReadonly.cash);
    }

    /// <summary>While a request is running, the panel ignores clicks. They don't reach the land behind it, either, which would close the panel.</summary>
    [Fact]
    public void ClicksOnALockedPanelDontCloseIt()
    {
        StartWithBakery();
        var panel = Panel;
        using (panel.Lock())
        {
            App.Click(App.Center(panel.Tools.First().Rect));
            App.Advance(.1f);
        }
        App.Advance(1.5f);
        Assert.Same(panel, Top);
    }

    [Fact]
    public void FactoryCanBeUpgraded()
    {
        StartWithBakery(wallet =>
        {
            wallet.level = 11;
            wallet.SetItems(1, "paper");
        });
        var data = (FactoryRecipesData)Bakery.Recipes!.data;
        var screen = OpenUpgrades();
        // The second upgrade is still locked, so the first one stays selected.
        App.Click(screen.Upgrades.ElementAt(1).Rect);
        Assert.Equal(Tone.Leaf, screen.UpgradeButton.Tone);
        StartedGame.Exchange(() => ClickAndWait(screen.UpgradeButton.Rect), price: data.levels[1].cost!, reward: []);
        Assert.Equal(2, Bakery.Level);
        var firstUpgrade = data.upgrades!.GetUpgrade(RecipesUpgradeType.Exp)!;
        Assert.Equal(1, Recipes.InstanceReadonly.GetUpgradeSteps(data, firstUpgrade.fileId));
        Assert.IsType<FactoryScreen>(Top);

        // The player has no paper left for the next upgrade, so the upgrade button isn't green any more.
        OpenUpgrades();
        Assert.Equal(Tone.Milk, screen.UpgradeButton.Tone);

        UpgradesScreen OpenUpgrades()
        {
            ScreenController.Screen<UpgradesScreen>().Show(Bakery).Forget();
            return WaitFor<UpgradesScreen>();
        }
    }
}
