using System.Globalization;
using Corvane.Gui.Games;
using Corvane.Modules;
using Engine;

namespace Corvane.Play;

/// <summary>Plays in a real window: digs until the main reward is found, and goes on until the event ends.</summary>
public sealed class DigTests
{
    [Fact]
    public void PlayerDigsOutTheMainRewardUntilTheEventEnds()
    {
        using var farm = new PlayedFarm("dig");
        var game = farm.Window;
        farm.RestartLater(int.Parse(game.Ask(() => Meadow.MinutesToDig), CultureInfo.InvariantCulture), "dig.json");
        farm.TakePicture("begun");
        // A tutorial leads the player to the dig.
        while (!game.Is(() => Screens.Top is GoldDiggerMainScreen && !TutorialSystem.active))
            farm.FollowTutorial();
        farm.TakePicture("meadow");
        while (!game.Is(() => Meadow.Progress.finishedField))
        {
            if (game.Ask(() => Meadow.Event.Life.amount) == "0")
                BuyShovels();
            Dig();
        }
        game.WaitUntil(() => Screens.Top is AwardsScreen);
        farm.TakePicture("find");
        game.Click(() => Screens.MainButton);
        while (!game.Is(() => Screens.Top is GoldDiggerMainScreen && !TutorialSystem.active))
            farm.FollowTutorial();
        farm.TakePicture("lifted-out");
        game.Click(() => Screens.Top is GoldDiggerMainScreen meadow ? meadow.NextFieldButton : null);
        game.WaitUntil(() => !Meadow.Progress.finishedField);
        BuyShovels();
        farm.TakePicture("next-meadow");

        farm.RestartLater(int.Parse(game.Ask(() => Meadow.MinutesToEnd), CultureInfo.InvariantCulture));
        game.Ask(() => Meadow.Event.ShowScreen());
        game.WaitUntil(() => Screens.Top is GoldDiggerMainScreen);
        game.Ask(() => Meadow.LeaveSeconds());
        farm.TakePicture("last-seconds");
        while (game.Is(() => Meadow.Event.IsOpen && Meadow.Event.Life.amount > 3))
            Dig();
        game.WaitUntil(() => Screens.Top is GoldDiggerEndScreen);
        farm.TakePicture("end");
        game.Click(() => Screens.MainButton);
        game.WaitUntil(() => Screens.IsIdle);
        farm.TakePicture("farm");

        void Dig()
        {
            // The event may end at any moment. Then there is no tile left to click.
            game.ClickUnless(
                () => !Meadow.Event.IsOpen,
                () => Screens.Top is GoldDiggerMainScreen { Field: { Locked: false } field } ? field.FindClosedTile() : null);
            game.WaitForFrame();
        }

        void BuyShovels()
        {
            game.Click(() => Screens.Top is GoldDiggerMainScreen meadow ? meadow.ShopButton : null);
            game.Click(() => Meadow.Shovels);
            farm.TakePicture("stall");
            game.Click(() => Screens.Top is AwardsScreen ? Screens.MainButton : null);
            game.WaitUntil(() => Screens.Top is GoldDiggerShopScreen && !DropSystem.Active);
            game.Click(() => Screens.CloseButton);
            game.WaitUntil(() => Screens.Top is GoldDiggerMainScreen);
        }
    }

    /// <summary>Finds objects of the dig in the game. This code runs in the game's process, not in the test's.</summary>
    static class Meadow
    {
        public static GoldDiggerEventBehavior Event => PromoSystem.GameEvents.OfType<GoldDiggerEventBehavior>().Single();

        public static GoldDiggerEventProgress Progress => Event.Progress!;

        public static int MinutesToDig =>
            (int)(GameData.All<GoldDiggerEventData>().Min(dig => dig.NearestSchedule.startTime) - GameTime.time).value / GameTime.MINUTE + 60;

        /// <summary>The time until one hour before the event's end, in minutes. One hour is enough to restart the game, even on the slowest computer.</summary>
        public static int MinutesToEnd => (int)(Progress.EndTime - GameTime.time).value / GameTime.MINUTE - 60;

        /// <summary>Moves the game's clock to ten seconds before the event's end.</summary>
        public static Task LeaveSeconds()
        {
            SharedLogicCore.Instance!.AllowsCheats = () => true;
            return new Cheat.UpdateTimeDiff { diff = Status.InstanceReadonly.timeDiff + (Progress.EndTime - GameTime.time) - Duration.Seconds(10) }
                .WaitForServerApprove();
        }

        /// <summary>The buy button of the shovels that cost coins, or null if the shop isn't open.</summary>
        public static Component? Shovels => Screens.Top is GoldDiggerShopScreen stall
            ? stall.Shop.Items.FirstOrDefault(item => Event.ShopProgress!.EventShop.GetShopItem(item.ItemIndex).cost.Contains(ItemStack.Money(1500)))?.BuyButton
            : null;
    }
}
