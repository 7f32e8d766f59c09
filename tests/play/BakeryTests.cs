using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window: bakes bread and delivers orders until the next level is reached.</summary>
public sealed class BakeryTests : IDisposable
{
    readonly PlayedFarm _farm = new("bakery");

    PlayedWindow Game => _farm.Window;

    [Fact]
    public void PlayerReachesLevelFourByBakingBread()
    {
        // The player is at level 3, has a bakery, and needs little experience for level 4.
        _farm.RestartLater(minutes: 0, "bakery.json");
        _farm.TakePicture("farm");
        BakeTwoBreads();

        _farm.RestartLater(minutes: 10);
        _farm.TakePicture("bread-waits");
        CollectTwoBreads();

        _farm.Deliver();
        _farm.CollectLevelReward();
        Assert.Equal(4, Game.AskNumber(() => Inventory.InstanceReadonly.level));
    }

    public void Dispose() => _farm.Dispose();

    /// <summary>Puts one bread into the oven and a second one into the queue. Checks that there is no slot for a third.</summary>
    void BakeTwoBreads()
    {
        Game.Click(() => Farm.Bakery);
        var bread = Game.Find(() => Screens.Part<ProductionItemView>());
        var oven = Game.Find(() => Screens.Part<FactoryMachine>());
        _farm.TakePicture("bakery");
        Game.Drag(bread, oven);
        Game.WaitUntil(() => Farm.BreadInOven == 1);
        _farm.TakePicture("bakes");

        // The first click bakes the second bread. The second click only shows that all slots are taken.
        Game.Click(() => Screens.MainButton);
        Game.Click(() => Screens.MainButton);
        _farm.TakePicture("no-place");
        Assert.Equal(2, Game.AskNumber(() => Farm.BreadInOven));
    }

    void CollectTwoBreads()
    {
        Game.Click(() => Farm.Bakery);
        var shelf = Game.Find(() => Screens.Parts<FactoryReadyItemView>().Take(2));
        _farm.TakePicture("shelf");
        Game.Drag(shelf);
        _farm.TakePicture("bread-flies");
        Game.WaitUntil(() => Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.bread) == 2);
        _farm.ClosePanel();
    }
}
