using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window: bakes bread and delivers orders until the next level is reached.</summary>
public sealed class BakeryTests
{
    [Fact]
    public void PlayerReachesLevelFourByBakingBread()
    {
        using var farm = new PlayedFarm("bakery");
        var game = farm.Window;
        farm.RestartLater(0, "bakery.json");
        farm.TakePicture("farm");

        game.Click(() => Farm.Bakery);
        var (bread, oven) = (game.Find(() => Screens.Part<ProductionItemView>()), game.Find(() => Screens.Part<FactoryMachine>()));
        farm.TakePicture("bakery");
        // One bread is dragged into the oven, and a second one waits in the queue. There is no slot for a third.
        game.Drag(bread, oven);
        game.WaitUntil(() => Farm.BreadInOven == 1);
        farm.TakePicture("bakes");
        for (int i = 0; i < 2; i++)
            game.Click(() => Screens.MainButton);
        farm.TakePicture("no-place");
        Assert.Equal("2", game.Ask(() => Farm.BreadInOven));

        farm.RestartLater(10);
        farm.TakePicture("bread-waits");
        game.Click(() => Farm.Bakery);
        var shelf = game.Find(() => Screens.Parts<FactoryReadyItemView>().Take(2));
        farm.TakePicture("shelf");
        game.Drag(shelf);
        farm.TakePicture("bread-flies");
        game.WaitUntil(() => Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.bread) == 2);
        farm.ClosePanel();

        farm.Deliver();
        farm.CollectLevelReward();
        Assert.Equal("4", game.Ask(() => Inventory.InstanceReadonly.level));
    }
}
