using Corvane.Games;
using Corvane.Gui;
using Corvane.Gui.Games;
using Corvane.Gui.Shell;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Tutorials;

/// <summary>The tutorials of the sorting yard: the first round, the first reward and, later, the daily rewards.</summary>
public static class BlastTutorial
{
    // The names are also the keys of the translations, so they keep their numbers. Each tutorial shows its texts in this order.
    static readonly Lkey text1_1 = "Click the bins. All the metal and paper we need is in there, just not in order.";
    static readonly Lkey text1_2 = "Start the round. The kettle is on.";
    static readonly Lkey text1_3 = "Click two or more matching pieces that touch. Old things like company.";
    static readonly Lkey<int> text1_4 = "The truck has room for [0] more. It isn't picky.";
    static readonly Lkey text1_5 = "Each click is a move. Fill the truck before they run out.";
    static readonly Lkey text1_6 = "One more go, and you can do it without me.";
    static readonly Lkey text1_17 = "This is yours. The town builds with it. I only knew where it was.";
    static readonly Lkey text1_18 = "Come often. People throw things away every day. I've checked.";
    static readonly Lkey dailyText_1 = "Item one: from today, every round you win is counted.";
    static readonly Lkey dailyText_2 = "Item two: wins bring rewards. Rubies buy decorations.";
    static readonly Lkey dailyText_3 = "Item three: tomorrow it starts again. So do I.";

    static CharacterData Avani => GlobalConfigs.Instance.characters.avani;

    /// <summary>Starts the tutorial for the first round, if the sorting yard is built.</summary>
    public static async Task TryStart() => await TutorialSystem.Start(TutorialId.Blast, Steps, TutorialGroup.Blast, when: Blast.InstanceReadonly.HasLevel);

    /// <summary>Starts the tutorial about the reward for the first victory.</summary>
    public static Task TryStartChest(AwardsScreen screen) => TutorialSystem.Start(TutorialId.BlastChest, () => StepsChest(screen), TutorialGroup.Blast);

    /// <summary>Starts the tutorial about the daily rewards, which have just been unlocked.</summary>
    public static Task StartDaily(BlastStartScreen screen) => TutorialSystem.Start(TutorialId.BlastDaily, () => StepsDaily(screen), TutorialGroup.Blast);

    static async Task Steps()
    {
        if (!ScreenController.Instance.IsScreen<BlastStartScreen>())
        {
            var truck = GameScenePlayerCity.Get()?.GetSlot<GarbageTruckEntityBehaviour>() ?? throw new AbortTutorialException("No Garbage Truck");
            await ScreenController.Instance.CloseAllScreens();
            await TutorialSteps.MoveToCharacterEntityTap(Avani, truck, text1_1, Pivot.topRight, Pivot.bottomLeft);
        }
        var start = await TutorialHelpers.WaitForScreen<BlastStartScreen>(active: true);
        await TutorialSteps.ForceClickUI(start.StartButton, pivot: Pivot.middleRight).ShowText(text1_2, Avani);

        var board = await TutorialHelpers.WaitForScreen<BlastScreen>(active: true);
        // The lower left corner of the first board is always the same. These cells belong to a block there, and to the one that forms when it is removed.
        int lastRow = board.Level!.field!.height - 1;
        Vector2Int inFirstBlock = new(0, lastRow), inSecondBlock = new(1, lastRow - 1);
        await board.RemoveTilesTutorial(inFirstBlock, text1_3, Avani);
        var goal = board.Progress.GoalViews[0];
        await TutorialSteps.AnyTap().AddArrow(goal, Pivot.middleRight, animate: false).ShowText(text1_4[goal.ScoreLeft], Avani, Pivot.topRight);
        await TutorialSteps.AnyTap().AddArrow(board.MovesCount, Pivot.middleRight, animate: false).ShowText(text1_5, Avani, Pivot.bottomRight);
        await board.RemoveTilesTutorial(inSecondBlock, text1_6, Avani);
    }

    static async Task StepsChest(AwardsScreen screen)
    {
        await TutorialHelpers.WaitForScreen<AwardsScreen>(active: true);
        await TutorialSteps.AnyTap(allow: true).AllowUIObject(screen, addArrow: false).ShowText(text1_17, Avani);
        await TutorialSteps.Close(screen);
        var start = await TutorialHelpers.WaitForScreen<BlastStartScreen>(active: true);
        await TutorialSteps.AnyTap().ShowText(text1_18, Avani, Pivot.bottomLeft);
        start.ShowDaily().Forget();
    }

    static async Task StepsDaily(BlastStartScreen screen)
    {
        var meylin = GlobalConfigs.Instance.characters.meylin;
        await TutorialSteps.AnyTap().ShowText(dailyText_1, meylin, Pivot.bottomLeft, wpart: .8f);
        var step = TutorialSteps.AnyTap().ShowText(dailyText_2, meylin, Pivot.bottomLeft, wpart: .8f);
        screen.DailyView.PlayLoopedBarAnim(() => !step.IsCompleted).Forget();
        await step;
        await TutorialSteps.AnyTap().AddArrow(screen.DailyView.DayTimer, Pivot.middleLeft, animate: false).ShowText(dailyText_3, meylin, wpart: .8f);
        // The tutorial counts as completed before the last screen, in case the player quits the program there.
        await TutorialSystem.CompleteTutorial(TutorialId.BlastDaily);
        await ScreenController.Screen<BlastDailyTipScreen>().Show().AllowInTutorial();
    }
}
