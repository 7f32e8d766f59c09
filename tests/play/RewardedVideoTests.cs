using Corvane.Modules;
using Engine;

namespace Corvane.Play;

/// <summary>Plays in a real window: watches two rewarded videos, and kills the game during the second one.</summary>
public sealed class RewardedVideoTests
{
    [Fact]
    public void RewardedVideoPaysOnceEvenIfTheGameCrashes()
    {
        using var farm = new PlayedFarm("video");
        var game = farm.Window;
        farm.RestartLater(0, "port.json");
        int money = Money();
        Watch(() => MainScreen.Instance!.Part<RewardVideoButton>().Target.Get<Panel>());
        game.WaitUntil(() => Screens.IsIdle && !MainScreen.Instance!.Part<RewardVideoButton>().IsShown);
        farm.TakePicture("paid");
        Assert.Equal(money + 40, Money());

        int stored = Storage();
        Watch(() => WorldController.Instance!.Home!.PlayerCity.GetSlot<CityAdvertisementBehaviour>());
        farm.Crash();
        game.WaitUntil(() =>
            WorldController.Instance!.Home!.PlayerCity.GetSlot<CityAdvertisementBehaviour>()!.ui.GetEntityTooltip<AdvertisementEntityTooltip>() == null);
        farm.TakePicture("made-up-for");
        Assert.Equal((money + 40, stored + 2), (Money(), Storage()));
        farm.Crash();
        Assert.Equal((money + 40, stored + 2), (Money(), Storage()));

        void Watch(Func<Component?> offer)
        {
            game.Click(offer);
            game.Click(() => (Screens.Top as AdvertisementConfirmScreen)?.playBtn);
            game.WaitUntil(() => Screens.Top is NewsreelScreen);
            farm.TakePicture("newsreel");
        }

        int Money() => int.Parse(game.Ask(() => Inventory.InstanceReadonly.money));
        int Storage() => int.Parse(game.Ask(() => Inventory.InstanceReadonly.storage));
    }
}
