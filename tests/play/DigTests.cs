using Corvane.Gui.Games;
using Corvane.Modules;
using Engine;

namespace Corvane.Play;

/// <summary>Plays in a real window: digs until the main reward is found, and goes on until the event ends.</summary>
public sealed class DigTests : IDisposable
{
    readonly PlayedFarm _farm = new("dig");

    PlayedWindow Game => _farm.Window;

    [Fact]
    public void PlayerDigsOutTheMainRewardUntilTheEventEnds()
    {
        // The player is at level 10, from which digs are open, and can pay for shovels.
        _farm.RestartLater(Game.AskNumber(() => Meadow.MinutesToDig), "dig.json");
        _farm.TakePicture("begun");
        FollowTutorialsToMeadow();
        _farm.TakePicture("meadow");
        DigOutMainReward();
        StartNextMeadow();

        _farm.RestartLater(Game.AskNumber(() => Meadow.MinutesToEnd));
        DigInLastSeconds();
        CloseEndScreen();
    }

    public void Dispose() => _farm.Dispose();

    void FollowTutorialsToMeadow() => _farm.FollowTutorialsUntil(() => Screens.Top is GoldDiggerMainScreen && !TutorialSystem.active);

    void DigOutMainReward()
    {
        while (!Game.Is(() => Meadow.Progress.finishedField))
        {
            if (Game.Is(() => Meadow.Event.Life.amount == 0))
                BuyShovels();
            Dig();
        }
        Game.WaitUntil(() => Screens.Top is AwardsScreen);
        _farm.TakePicture("find");
        Game.Click(() => Screens.MainButton);
        // There are no more tutorials, so this only waits until the meadow is open again.
        FollowTutorialsToMeadow();
        _farm.TakePicture("lifted-out");
    }

    void StartNextMeadow()
    {
        Game.Click(() => Screens.Top is GoldDiggerMainScreen meadow ? meadow.NextFieldButton : null);
        Game.WaitUntil(() => !Meadow.Progress.finishedField);
        BuyShovels();
        _farm.TakePicture("next-meadow");
    }

    /// <summary>Digs until the event ends, but keeps some shovels, which are converted at the end.</summary>
    void DigInLastSeconds()
    {
        Game.Run(() => Meadow.Event.ShowScreen());
        Game.WaitUntil(() => Screens.Top is GoldDiggerMainScreen);
        Game.Run(() => Meadow.LeaveSeconds());
        _farm.TakePicture("last-seconds");
        while (Game.Is(() => Meadow.Event.IsOpen && Meadow.Event.Life.amount > 3))
            Dig();
    }

    void CloseEndScreen()
    {
        Game.WaitUntil(() => Screens.Top is GoldDiggerEndScreen);
        _farm.TakePicture("end");
        Game.Click(() => Screens.MainButton);
        Game.WaitUntil(() => Screens.IsIdle);
        _farm.TakePicture("farm");
    }

    void Dig()
    {
        // The event may end at any moment. Then there is no tile left to click.
        Game.ClickUnless(
            () => !Meadow.Event.IsOpen,
            () => Screens.Top is GoldDiggerMainScreen { Field: { Locked: false } field } ? field.FindClosedTile() : null);
        Game.WaitForFrame();
    }

    void BuyShovels()
    {
        Game.Click(() => Screens.Top is GoldDiggerMainScreen meadow ? meadow.ShopButton : null);
        Game.Click(() => Meadow.BuyShovelsButton);
        _farm.TakePicture("stall");
        Game.Click(() => Screens.Top is AwardsScreen ? Screens.MainButton : null);
        Game.WaitUntil(() => Screens.Top is GoldDiggerShopScreen && !DropSystem.Active);
        Game.Click(() => Screens.CloseButton);
        Game.WaitUntil(() => Screens.Top is GoldDiggerMainScreen);
    }

    /// <summary>Finds objects of the dig in the game. This code runs in the game's process, not in the test's.</summary>
    static class Meadow
    {
        public static GoldDiggerEventBehavior Event => PromoSystem.GameEvents.OfType<GoldDiggerEventBehavior>().Single();

        public static GoldDiggerEventProgress Progress => Event.Progress!;

        /// <summary>The time until the next dig has been running for one hour, in minutes.</summary>
        public static int MinutesToDig => GetMinutesTo(GameData.All<GoldDiggerEventData>().Min(dig => dig.NearestSchedule.startTime)) + 60;

        /// <summary>The time until one hour before the event's end, in minutes. One hour is enough to restart the game, even on the slowest computer.</summary>
        public static int MinutesToEnd => GetMinutesTo(Progress.EndTime) - 60;

        /// <summary>The button that sells shovels for coins, or null if the shop isn't open.</summary>
        public static Component? BuyShovelsButton =>
            Screens.Top is GoldDiggerShopScreen stall ? stall.Shop.Items.FirstOrDefault(item => IsShovelsForCoins(item.ItemIndex))?.BuyButton : null;

        /// <summary>Moves the game's clock to ten seconds before the event's end.</summary>
        public static Task LeaveSeconds()
        {
            SharedLogicCore.Instance!.AllowsCheats = () => true;
            return new Cheat.UpdateTimeDiff { diff = Status.InstanceReadonly.timeDiff + (Progress.EndTime - GameTime.time) - Duration.Seconds(10) }
                .WaitForServerApprove();
        }

        static int GetMinutesTo(Timestamp time) => (int)(time - GameTime.time).value / GameTime.MINUTE;

        static bool IsShovelsForCoins(int index)
        {
            var offer = Event.ShopProgress!.EventShop.GetShopItem(index);
            bool isShovels = offer.item.item.itemId == Event.Life.itemId;
            return isShovels && offer.cost.Any(price => price.IsCurrency(CurrencyType.Money));
        }
    }
}
