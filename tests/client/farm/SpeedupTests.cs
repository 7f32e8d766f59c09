using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how the player speeds up production with diamonds and compost.</summary>
public sealed class SpeedupTests : FactoryGameTests
{
    static FarmScreen FieldPanel => (FarmScreen)Top;

    [Fact]
    public void CompostShortensTheGrowingTimeOfACrop()
    {
        OpenPanelForGrowingFields();
        var finish = Fields[0].Recipes!.FinishTime;
        ClickAndWait(FieldPanel.Tools.First().Rect);
        var saved = finish - Fields[0].Recipes!.FinishTime;
        Assert.Equal(((FarmRecipesData)Fields[0].Recipes!.data).speedupDuration, saved);
        // A wrong duration in the content would make compost useless or far too strong.
        Assert.InRange(saved.value, Duration.Minutes(1).value, Duration.Minutes(30).value);
        Assert.Equal(0, Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.organic));
    }

    [Fact]
    public void FieldPanelOffersCompostOnlyUntilTheCropIsRipe()
    {
        OpenPanelForGrowingFields();
        // The player uses the only compost, and pays diamonds for the rest of the time. The panel changes to the next field.
        ClickAndWait(FieldPanel.Tools.First().Rect);
        ClickAndWait(GetSpeedupButtonInWorld());
        Assert.True(Fields[0].Recipes!.Finished);
        Assert.NotSame(Fields[0], FieldPanel.Entity);

        // The next field ripens while its panel is open. Compost is useless then, so the panel offers the sickle instead.
        Assert.IsType<SpeedupProductionTool>(FieldPanel.Tools.Single().Tool);
        Game.GoTo(FieldPanel.Entity.Recipes!.FinishTime + Duration.Minutes(1));
        App.Advance(1);
        Assert.IsType<CollectItemProductionTool>(FieldPanel.Tools.Single().Tool);
    }

    /// <summary>The player answers the question about the payment only after the price has fallen.</summary>
    [Fact]
    public void SpeedupCostsThePriceAtTheTimeOfTheConfirmation()
    {
        Build("bakery", new(8, 5));
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 30;
            wallet.AddDiamonds(500);
            foreach (var item in GameData.All<ItemData>())
                wallet.items[item.itemId] = 5;
        });
        App.Await(new Status.UpdateCashConfirmSettings { cashSpendConfirm = true }.WaitForServerApprove());
        AssertLaterPriceIsPaid(Fields[0], GetSpeedupButtonInWorld);
        AssertLaterPriceIsPaid(Cowshed, () =>
        {
            var panel = (AnimalsScreen)Top;
            ClickAndWait(panel.Animals.First().Rect);
            return panel.SpeedupTooltip!.Button.Rect;
        });
        AssertLaterPriceIsPaid(Bakery, () => Panel.Machine.SpeedupButton.Rect);
    }

    /// <summary>Sows the slowest crop on all fields, and opens the panel for the first one. The player has one compost.</summary>
    void OpenPanelForGrowingFields()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 30;
            wallet.SetItems(1, "organic");
        });
        var slowest = GetSlowestRecipe(Fields[0]);
        foreach (var field in Fields)
            StartRecipe(field, slowest);
        App.Advance(1);
        // A click on a growing field opens the panel only if the sorting yard is unlocked, which is the source of compost.
        ScreenController.Screen<FarmScreen>().Show(Fields[0]).Forget();
        WaitFor<FarmScreen>();
    }

    /// <summary>Starts the slowest recipe of a building, and speeds it up. Confirms the payment only two minutes before the recipe's end.</summary>
    /// <param name="building">The building. It must have enough ingredients.</param>
    /// <param name="showButton">Makes the button for speeding up the recipe visible, and returns it. Called when the building's panel is open.</param>
    void AssertLaterPriceIsPaid(ProductionEntityBehaviour building, Func<UIRect> showButton)
    {
        StartRecipe(building, GetSlowestRecipe(building));
        OpenPanel<UIScreen>(building);
        App.Click(showButton());
        var question = WaitFor<ApprovePurchaseScreen>();
        var finish = building.Recipes!.FinishTime;
        int firstPrice = SharedUtils.GetSpeedupCashCost(finish);
        Game.GoTo(finish - Duration.Minutes(2));
        App.Advance(1);
        int laterPrice = SharedUtils.GetSpeedupCashCost(finish);
        Assert.InRange(laterPrice, 0, firstPrice - 1);
        int cash = Inventory.InstanceReadonly.cash;
        ClickAndWait(question.SpendButton.Rect);
        Assert.Equal(cash - laterPrice, Inventory.InstanceReadonly.cash);
        App.Await(ScreenController.Instance.CloseAllScreens());
    }

    /// <summary>Returns the button beside the countdown above a building.</summary>
    static UIRect GetSpeedupButtonInWorld() => Scene.UI.Object.GetBelow<SpeedupTooltip>()!.Button.Rect;

    static RecipeData GetSlowestRecipe(ProductionEntityBehaviour building) =>
        building.Recipes!.data.elements.Where(recipe => recipe.CanUse).MaxBy(recipe => recipe.duration.value)!;
}
