using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Digs as the calendar brings them.</summary>
public sealed class DigCalendarTests() : GameTests(new(events: true, frameTime: .1f))
{
    static GoldDiggerEventData First => Find("meadowDig");
    static GoldDiggerEventData Second => Find("anchorDig");

    static int Shovels => Inventory.InstanceReadonly.CountItemStack(First.eventCurrencyCost).amount;

    /// <summary>They all take the same shovels, and begin with their own.</summary>
    [Fact]
    public void WhatIsLeftOfOneDigIsPaidBeforeTheNextBegins()
    {
        GoToDig(First, Duration.Hours(1));
        App.Until(() => Promotions.InstanceReadonly.progress.ContainsKey(First));
        int atFirst = Shovels;
        App.Await(new Gift { stacks = [First.eventCurrencyCost.WithAmount(20)] }.WaitForServerApprove());

        int money = Inventory.InstanceReadonly.money;
        GoToDig(Second, Duration.Hours(1));
        App.Until(() => Top is GoldDiggerEndScreen { Locked: false });
        App.Advance(1);
        App.Click(((GoldDiggerEndScreen)Top).CollectButton.Rect);
        App.Until(() => Promotions.InstanceReadonly.progress.ContainsKey(Second));
        Assert.Equal((atFirst, money + 15 * (atFirst + 20)), (Shovels, Inventory.InstanceReadonly.money));
    }

    /// <summary>Its icon opens nothing before Ray has explained it.</summary>
    [Fact]
    public void WhoIsOnTheFarmWhenADigBeginsIsIntroducedToIt()
    {
        GoToDig(First, -Duration.Hours(1));
        App.Await(new ForgetTutorial { id = TutorialId.GoldDiggerEventIntro }.WaitForServerApprove());
        App.Advance(5);
        Assert.False(TutorialSystem.active);
        Game.GoTo(First.NearestSchedule.startTime + Duration.Seconds(1));
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.GoldDiggerEventIntro));
    }

    void GoToDig(GoldDiggerEventData dig, Duration late) =>
        Game.RestartLater(dig.NearestSchedule.startTime + late - GameTime.time, wallet => wallet.level = 12);

    static GoldDiggerEventData Find(string name) => GameData.All<GoldDiggerEventData>().Single(data => data.name == name);
}
