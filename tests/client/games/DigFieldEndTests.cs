using Corvane.Gui.Games;

namespace Corvane.Client.Tests;

/// <summary>Ends an event with digging while the player digs or learns how to. The player must always get back to the main screen without paying.</summary>
public sealed class DigFieldEndTests : DigEndTests
{
    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsWhileThePlayerIsOnTheFarm(int secondsPastEnd) => EndEventAndCheck(secondsPastEnd);

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsDuringItsIntroduction(int secondsPastEnd)
    {
        StartIntroduction(TutorialId.GoldDiggerEventIntro);
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsDuringTheTutorialAboutDigging(int secondsPastEnd)
    {
        App.Await(new ForgetTutorial { id = TutorialId.GoldDiggerEventStart }.WaitForServerApprove());
        OpenEvent();
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.GoldDiggerEventStart));
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsWhileThePlayerReadsTheRules(int secondsPastEnd)
    {
        App.Click(OpenEvent().TipsButton.Rect);
        App.Until(() => Top is GoldDiggerTipScreen { Locked: false });
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeThePlayerDigs(int secondsPastEnd) => EndEventAndCheck(secondsPastEnd, nextClick: FindClosedTile());

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsAfterThePlayerHasDug(int secondsPastEnd)
    {
        App.Click(FindClosedTile());
        EndEventAndCheck(secondsPastEnd);
    }

    /// <summary>The player has never run out of shovels, so the tutorial that explains how to get more hasn't started yet. It must not start now.</summary>
    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeTheTutorialAboutShovels(int secondsPastEnd)
    {
        App.Await(new ForgetTutorial { id = TutorialId.GoldDiggerScoop }.WaitForServerApprove());
        App.Click(FindClosedTile());
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeThePlayerDigsUpTheMainReward(int secondsPastEnd)
    {
        GiveKeys();
        EndEventAndCheck(secondsPastEnd, nextClick: FindClosedTile());
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsAfterThePlayerHasDugUpTheMainReward(int secondsPastEnd)
    {
        GiveKeys();
        App.Click(FindClosedTile());
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeThePlayerGoesToTheNextField(int secondsPastEnd)
    {
        GiveKeys();
        App.Click(FindClosedTile());
        App.Click(WaitFor<AwardsScreen>().CollectButton.Rect);
        App.Until(() => Top is GoldDiggerMainScreen { Locked: false, NextFieldButton.Object.IsLive: true });
        App.Advance(1);
        EndEventAndCheck(secondsPastEnd, nextClick: ((GoldDiggerMainScreen)Top).NextFieldButton.Rect);
    }

    /// <summary>Gives the player the keys for the main reward, which then appears after the next dig.</summary>
    void GiveKeys() => Give(Event.MainRewardProgress!.MainRewardCost);

    /// <summary>Opens the event, and returns a tile where the player can dig.</summary>
    UIRect FindClosedTile() => OpenEvent().Field.FindClosedTile()!.Rect;
}
