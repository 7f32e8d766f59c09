/*
 * Has a building put up on its lot, lets twelve hours pass in a restart, and checks that it is
 * finished and answers a tap. The inventory gets level, money and goods beforehand, so that the
 * button on the building's screen can start the work.
 */
using Corvane.Kit;

namespace Corvane.Client.Tests;

/// <summary>Buildings of which the town has one each. The player leaves while their rewards still fly.</summary>
public sealed class SpecialBuildingTests : IDisposable
{
    readonly StartedGame _game = new();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("garbageTruck")]
    [InlineData("academy")]
    public void IsBuiltAndAnswers(string name)
    {
        var app = _game.App;
        _game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 12;
            wallet.currency[CurrencyType.Money].Award(50000, info: null);
            foreach (string good in (string[])["plank", "brick"])
                wallet.items[GameData.All<ItemData>().Single(item => item.name == good).itemId] = 20;
            wallet.storage += 40;
        }, people: 100, build: city => city.lastDistrict = 3);
        Find().Tap();
        app.Advance(1);
        app.Click(ScreenController.Instance.Peek()!.Object.GetBelow<BlockButton>()!.Rect);
        app.Advance(1);

        _game.RestartLater(Duration.Hours(12));
        Find().Tap();
        app.Advance(4);
        // Closes whatever the first tap has opened, so that the next one starts from the bare
        // town.
        app.Await(ScreenController.Instance.CloseAllScreens());
        Assert.True(Find().isBuilt);
        Find().Tap();
        app.Advance(1);
        Assert.True(Find().ui.Get<EntityReadyTooltip>()!.Shown);

        // Looks the slot up at each call, because a restart replaces the world and its objects.
        CityBuildingBehaviour Find() => WorldController.Instance!.Home!.PlayerCity.GetSlot<CityBuildingBehaviour>(name);
    }
}
