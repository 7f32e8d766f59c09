using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests what the player sees and gets when an event with digging ends.</summary>
public sealed class DigResultTests : DigEventTests
{
    /// <summary>The screen that sells shovels closes automatically, since shovels are useless now.</summary>
    [Fact]
    public void DigThatEndsWhileThePlayerBuysShovelsShowsItsResult()
    {
        OpenField();
        var shop = Event.ShowNeedLifeScreen();
        App.Until(() => Top is GoldDiggerShovelsScreen { Locked: false });
        WaitForEnd();
        App.Until(() => Top is GoldDiggerEndScreen);
        Assert.True(shop.IsCompleted);
    }

    [Fact]
    public void DigThatEndsWhileThePlayerReadsTheRulesShowsItsResultAfterwards()
    {
        OpenField();
        App.Click(Screen.TipsButton.Rect);
        App.Until(() => Top is GoldDiggerTipScreen { Locked: false });
        WaitForEnd();
        App.Advance(1);
        App.Press(Key.Escape);
        App.Until(() => Top is GoldDiggerEndScreen);
    }

    [Fact]
    public void EndOfTheDigExchangesUnusedShovels()
    {
        const int FirstShovels = 10, CoinsPerShovel = 10;
        var dig = Event;
        int money = Inventory.InstanceReadonly.money;
        var result = ShowResult();
        CloseEndScreen(result);
        Assert.Equal(money + FirstShovels * CoinsPerShovel, Inventory.InstanceReadonly.money);
        Assert.Equal(0, dig.Life.amount);
    }

    /// <summary>Players who have enough keys for a main reward at the end of the event get one, instead of coins for the keys.</summary>
    [Fact]
    public void KeysLeftAtTheEndGiveAMainReward()
    {
        GiveKeys();
        var result = ShowResult();
        var reward = Progress.MainRewards.First().reward;
        App.Click(WaitFor<MainRewardScreen>().MainRewards.First().BuyButton.Rect);
        CollectAward();
        CloseEndScreen(result);
        Assert.Equal(1, Inventory.InstanceReadonly.Count(reward));
    }

    /// <summary>Moves the clock to the last seconds of the event, and then beyond its end.</summary>
    void WaitForEnd()
    {
        Game.GoTo(Progress.EndTime - Duration.Seconds(2));
        App.Advance(1);
        Game.GoTo(Progress.EndTime + Duration.Seconds(1));
    }

    /// <summary>Lets the game show the result of the event, which has ended a minute ago.</summary>
    /// <returns>A task that completes when the player has closed all screens with the result.</returns>
    Task ShowResult()
    {
        Game.GoTo(Progress.EndTime + Duration.Minutes(1));
        return PromoSystem.TryFinishEvent()!;
    }

    void CloseEndScreen(Task result)
    {
        App.Click(WaitFor<GoldDiggerEndScreen>().CollectButton.Rect);
        App.Await(result);
    }
}
