using Corvane.Modules;
using Engine;

namespace Corvane.Play;

/// <summary>Plays in a real window: watches two rewarded videos, and kills the game during the second one.</summary>
public sealed class RewardedVideoTests : IDisposable
{
    /// <summary>The rewards of the videos at the player's level: coins for the one on the main screen, bricks for the one at the news board.</summary>
    const int Coins = 40, Bricks = 2;

    readonly PlayedFarm _farm = new("video");

    /// <summary>The news board in the town, which offers a video. Only exists in the game's process.</summary>
    static CityAdvertisementBehaviour? NewsBoard => WorldController.Instance!.Home!.PlayerCity.GetSlot<CityAdvertisementBehaviour>();

    PlayedWindow Game => _farm.Window;

    [Fact]
    public void RewardedVideoPaysOnceEvenIfTheGameCrashes()
    {
        // The player is at level 14, so that both videos are available.
        _farm.RestartLater(minutes: 0, "port.json");
        int money = CountMoney();
        StartVideo(() => MainScreen.Instance!.Part<RewardVideoButton>().Target.Get<Panel>());
        Game.WaitUntil(() => Screens.IsIdle && !MainScreen.Instance!.Part<RewardVideoButton>().IsShown);
        _farm.TakePicture("paid");
        Assert.Equal(money + Coins, CountMoney());

        // The game saves each video that begins. After a crash, it gives the reward at the next start.
        int items = CountItemsInBarn();
        StartVideo(() => NewsBoard);
        _farm.Crash();
        Game.WaitUntil(() => NewsBoard!.ui.GetEntityTooltip<AdvertisementEntityTooltip>() == null);
        _farm.TakePicture("made-up-for");
        AssertBothRewards();

        // Another start must not give the reward again.
        _farm.Crash();
        AssertBothRewards();

        void AssertBothRewards()
        {
            Assert.Equal(money + Coins, CountMoney());
            Assert.Equal(items + Bricks, CountItemsInBarn());
        }
    }

    public void Dispose() => _farm.Dispose();

    /// <param name="offer">Finds the object that offers the video.</param>
    void StartVideo(Func<Component?> offer)
    {
        Game.Click(offer);
        Game.Click(() => (Screens.Top as AdvertisementConfirmScreen)?.playBtn);
        Game.WaitUntil(() => Screens.Top is NewsreelScreen);
        _farm.TakePicture("newsreel");
    }

    int CountMoney() => Game.AskNumber(() => Inventory.InstanceReadonly.money);

    int CountItemsInBarn() => Game.AskNumber(() => Inventory.InstanceReadonly.storage);
}
