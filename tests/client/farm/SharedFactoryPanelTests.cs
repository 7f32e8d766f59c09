using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests that the panel, which all factories share, shows nothing of the bakery after the player has opened the dairy.</summary>
public sealed class SharedFactoryPanelTests : FactoryGameTests
{
    static FactoryEntityBehaviour Dairy => FindBuilding<FactoryEntityBehaviour>("milkFactory");

    /// <summary>The player opens the dairy while bread is flying to the bakery's shelf.</summary>
    [Fact]
    public void FlyingProductStaysWithItsFactory()
    {
        BuildBothFactories(wallet =>
        {
            wallet.level = 5;
            wallet.SetItems(3, "wheat", "milk");
        });
        StartRecipe(Bakery, Bakery.Recipes!.data.elements[0]);
        StartRecipe(Dairy, Dairy.Recipes!.data.elements[0]);
        var panel = OpenPanel<FactoryScreen>(Bakery);
        Game.GoTo(Dairy.Recipes.FinishTime);
        App.Advance(.2f);
        Assert.False(panel.Shelf.First().IsReady);

        SwitchToDairy();
        Assert.DoesNotContain("bread", GetVisibleIcons(panel));
        Assert.True(panel.Shelf.First().IsReady);
        App.Advance(1);
        OpenPanel<FactoryScreen>(Bakery);
        Assert.True(panel.Shelf.First().IsReady);
    }

    /// <summary>The player opens the dairy while strawberries, sugar and vanilla are falling into the bakery's machine and queue.</summary>
    [Fact]
    public void FallingIngredientsStayWithTheirFactory()
    {
        BuildBothFactories(wallet =>
        {
            wallet.level = 26;
            wallet.SetItems(8, "strawberry", "sugar", "vanilla");
        });
        App.Await(ScreenController.Instance.CloseAllScreens());
        var panel = OpenPanel<FactoryScreen>(Bakery);
        for (int slot = 0; slot < 2; slot++)
            StartRecipe(Bakery, Bakery.Recipes!.data.elements[^1], slot);
        App.Frames(2);
        // In each of the two slots, the first ingredient has appeared.
        Assert.Equal(2, CountIngredients());

        SwitchToDairy();
        for (int frame = 0; frame < 30; frame++)
        {
            Assert.Equal(0, CountIngredients());
            App.Frames();
        }

        int CountIngredients() => panel.Queue.Append<UIComponent>(panel.Machine)
            .SelectMany(GetVisibleIcons)
            .Count(icon => icon is "strawberry" or "sugar" or "vanilla");
    }

    static IEnumerable<string?> GetVisibleIcons(UIComponent parent) =>
        parent.Object.AllBelow<Image>().ToArray().Where(image => image.Object.IsLive).Select(image => image.Sprite?.Name);

    void BuildBothFactories(Action<Inventory> change)
    {
        Build("bakery", new(8, 5));
        Build("milkFactory", new(12, 5));
        Game.RestartLater(Duration.Zero, change);
    }

    /// <summary>Clicks the dairy while the bakery's panel is open, and waits only until the panel belongs to the dairy.</summary>
    void SwitchToDairy()
    {
        var panel = Panel;
        App.Click(GetScreenPosition(Dairy));
        App.Until(() => panel.Entity == Dairy && panel.active);
    }
}
