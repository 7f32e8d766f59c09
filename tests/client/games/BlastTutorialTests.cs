using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Plays the first rounds in the sorting yard. The player does what the tutorials show.</summary>
public sealed class BlastTutorialTests : GameTests
{
    static readonly TutorialId[] Tutorials = [TutorialId.Blast, TutorialId.BlastChest, TutorialId.BlastDaily];

    [Fact]
    public void TutorialsLeadThroughThreeRoundsToTheDailyRewards()
    {
        new ForgetTutorials().Run();
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12, build: city =>
        {
            city.lastDistrict = 1;
            city.slots[BlastData.Instance.needCitySlot]!.BuildInitial(1);
        });
        AutoScreenSystem.TryShowScreens().Forget();
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.Blast));
        var player = new TutorialPlayer(App);
        player.PlayUntil(() => !TutorialSystem.active);
        Assert.IsType<BlastEcoScreen>(Top);

        for (int round = 1; round <= BlastData.Instance.requiredPlays; round++)
        {
            WinRound();
            App.Until(() => Top is not BlastScreen);
            player.PlayUntil(IsOver);
            // Waits for the animation of the daily rewards, because another screen with rewards can open after it.
            App.Advance(2);
            player.PlayUntil(IsOver);
            if (round < BlastData.Instance.requiredPlays)
                App.Click(((BlastStartScreen)Top).StartButton.Rect);
        }
        App.Advance(1);
        App.Click(Top.Object.GetBelow<Kit.RoundButton>()!.Rect);
        player.PlayUntil(() => Top is BlastStartScreen && !TutorialSystem.active, most: 10);
        Assert.All(Tutorials, id => Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(id)));
        Assert.True(Blast.InstanceReadonly.daily);
        App.Press(Key.Escape);
        App.Until(() => Top is MainScreen && !TutorialSystem.locked && !AutoScreenSystem.Locked);
    }

    /// <summary>Usually the tutorial starts on the farm and leads to the sorting yard. This player has opened the yard before the tutorial starts.</summary>
    [Fact]
    public void TutorialStartsInASortingYardThatWasOpenedDirectly()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12, build: city => city.slots[BlastData.Instance.needCitySlot]!.BuildInitial(1));
        using var quiet = AutoScreenSystem.Lock();
        new ForgetTutorials().Run();
        new FirstRound().Run();
        GameScenePlayerCity.Get()!.GetSlot<GarbageTruckEntityBehaviour>()!.Tap();
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.Blast));
        Assert.IsType<BlastStartScreen>(Top);
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
        Assert.IsType<BlastEcoScreen>(Top);
    }

    /// <summary>Returns whether the tutorials after a round are over: the yard's start screen accepts clicks, or a screen explains the daily rewards.</summary>
    static bool IsOver() =>
        Top is BlastDailyTipScreen || Top is BlastStartScreen { Locked: false } && !TutorialSystem.active && !ScreenController.Instance.Locked;

    void WinRound()
    {
        App.Until(() => Top is BlastScreen { State: BlastScreen.StateType.Idle, Board.IsLocked: false });
        new NearlyWin().Run();
        var board = (BlastScreen)Top;
        while (Top == board && board.State != BlastScreen.StateType.Close)
        {
            App.Advance(.5f);
            if (board is { State: BlastScreen.StateType.Idle, Board.IsLocked: false })
                App.TapLargest(board);
        }
    }

    sealed class ForgetTutorials : Module<Tutorial>.Request
    {
        protected override void Process(Tutorial tutorial)
        {
            foreach (var id in Tutorials)
                tutorial.SetState(id, TutorialState.Seen);
        }
    }

    /// <summary>Prepares the tutorial's level, with which every player starts in the sorting yard.</summary>
    sealed class FirstRound : Module<Blast>.Request
    {
        protected override void Process(Blast blast) => blast.level = BlastLevel.Create<EcoBlastLevel>(BlastData.Instance.tutorialLevel!);
    }

    /// <summary>Leaves one tile to collect for each goal of the round, and gives the player enough moves for that.</summary>
    sealed class NearlyWin : Module<Blast>.Request
    {
        protected override void Process(Blast blast)
        {
            foreach (var (goal, limit, _) in blast.level!.GetProgress().ToArray())
                blast.level.score[goal.ToByte()] = limit - 1;
            blast.level.moves = 50;
        }
    }
}
