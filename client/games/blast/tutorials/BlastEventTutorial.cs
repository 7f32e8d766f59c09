using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>The tutorials of The Great Sort. <see cref="BlastBoardTutorial"/> explains the elements of its boards.</summary>
public static class BlastEventTutorial
{
    // start_00 invites the player to the event. The other start texts belong to the first round, in this order.
    static readonly Lkey start_00 = Key("start_00", "The Great Sort begins, and the mayor sorts, too. Click here.");
    static readonly Lkey start_01 = Key("start_01", "Click to begin. Tins come first, the piano comes later.");
    static readonly Lkey start_02 = Key("start_02", "Click two or more matching pieces that touch.");
    static readonly Lkey start_03 = Key("start_03", "This many have to go into the truck.");
    static readonly Lkey start_04 = Key("start_04", "And this many moves are left for it.");
    static readonly Lkey start_05 = Key("start_05", "Now these. They've been waiting since Tuesday.");
    static readonly Lkey gameAward = Key("firstWin", "A round you win brings points, and points bring baskets.");
    static readonly Lkey stageAward = Key("firstStageReward", "That's enough for the first reward. It's in one of three boxes.");
    static readonly Lkey streakBonus = Key("StreakBonus", "Win again, and it counts for more: up to twice as much.");
    static readonly Lkey firstLose = Key("firstLose", "That round is over. The next one is different, and it's ready.");
    static readonly Lkey leaderboardPlace = Key("leaderboardPlace", "This is you. Wins decide who is ahead.");
    static readonly Lkey leaderboardName = Key("leaderboardName", "Write your name here. With a label, anything is easier to find.");
    static readonly Lkey firstRevive = Key("firstRevive", "No moves left. This once you can go on for free.");

    /// <summary>Introduces the event. Does nothing if it isn't running, or if the player already knows it.</summary>
    public static Task TryStartIntro() => MiniGameTutorial.TryStartIntro<BlastEventData, BlastEventPromoBehaviour>(StepsIntro, TutorialGroup.BlastEvent);

    /// <summary>Starts the tutorial for the first round. Called when the event's main screen has opened.</summary>
    public static Task StartGameTutorial(BlastEventPromoBehaviour promo) =>
        TutorialSystem.Start(TutorialId.BlastEventStart, () => StepsGame(promo.Data.tutorialCharacter!));

    /// <summary>Starts the tutorial about points. Called when the player has won a round.</summary>
    public static Task StartGameAwardTutorial(BlastEventData data) =>
        TutorialSystem.Start(TutorialId.BlastEventGameAward, () => MiniGameTutorial.GameAwardSteps(data.tutorialCharacter!, gameAward));

    /// <summary>Starts the tutorial about leaderboards. The river race uses the same tutorial ID.</summary>
    public static Task StartLeaderboard(MinigamesMainScreen.Data page, BlastEventData data) => TutorialSystem.Start(
        TutorialId.PlaneMiniGameLeaderboardTutorial, () => LeaderboardTutorial.Steps(page, data.tutorialCharacter!, leaderboardPlace, leaderboardName));

    /// <summary>Starts the tutorial about the awards that players get for certain numbers of points. Called when the player has reached one.</summary>
    public static Task StartStageAwardTutorial(BlastEventData data) =>
        TutorialSystem.Start(TutorialId.BlastEventStageAward, () => MiniGameTutorial.StageAwardSteps(data.tutorialCharacter!, stageAward, Pivot.topLeft));

    /// <summary>Starts the tutorial about winning streaks if the player won the last round, or the one about lost rounds if the player lost it.</summary>
    public static async Task TryStartStreakTutorial(BlastEventPromoBehaviour promo)
    {
        if (promo.Progress is not { } progress)
            return;
        var character = promo.Data.tutorialCharacter!;
        if (progress.StreakCount > 0)
            await TutorialSystem.Start(TutorialId.BlastEventStreak, () => StepsStreak(character, streakBonus));
        else if (progress.CurrentLevelIndex > 0)
            await TutorialSystem.Start(TutorialId.BlastEventStreakLose, () => StepsStreak(character, firstLose));
    }

    /// <summary>Tells the player that this lost round can be continued for free. That is possible once per event, and each event explains it again.</summary>
    public static Task ShowFreeRedeemTutorial(BlastEventMovesScreen screen, CharacterData character) => TutorialSystem.Start(async () =>
    {
        // The screen calls this method during its setup, so it isn't visible yet.
        await 0f;
        await TutorialSteps.ForceClickUI(screen.BuyButton, pivot: Pivot.middleRight).ShowText(firstRevive, character, Pivot.topLeft);
    });

    static Lkey Key(string name, string text) => new($"Tutorial.EventBlastTutorial.{name}", text);

    static Task StepsIntro(BlastEventData data) => MiniGameTutorial.ClickEventButton(data, start_00, data.tutorialCharacter);

    static async Task StepsGame(CharacterData character)
    {
        var main = await MiniGameTutorial.GetMainScreen(active: true);
        await TutorialSteps.ForceClickUI(main.PlayButton, pivot: Pivot.middleRight).ShowText(start_01, character, Pivot.topLeft);
        // The remaining steps explain what players already know from the tutorial of the sorting yard.
        if (Tutorial.InstanceReadonly.IsFinished(TutorialId.Blast))
            return;
        var board = await TutorialHelpers.WaitForScreen<BlastEventScreen>(active: true);
        // A corner of the first board is always the same. These tiles (column, row) belong to a block there, and to the one that forms when that is gone.
        Vector2Int inFirstBlock = new(0, 2), inSecondBlock = new(0, 1);
        await board.RemoveTilesTutorial(inFirstBlock, start_02, character);
        await TutorialSteps.AnyTap().AddArrow(board.Progress.GoalViews[0], Pivot.middleRight, animate: false).ShowText(start_03, character, Pivot.topRight);
        await TutorialSteps.AnyTap().AddArrow(board.MovesCount, Pivot.middleRight, animate: false).ShowText(start_04, character, Pivot.bottomRight);
        await board.RemoveTilesTutorial(inSecondBlock, start_05, character);
    }

    static async Task StepsStreak(CharacterData character, Lkey text)
    {
        var screen = await MiniGameTutorial.GetMainScreen();
        var streak = screen.Object.GetBelow<EventStreakRenderer>() ?? throw new AbortTutorialException("Streak renderer not found");
        var current = await TutorialHelpers.WaitForActivate(streak.CurrentMultiplier);
        await TutorialSteps.AnyTap().AddArrow(current, Pivot.middleTop).ShowText(text, character, Pivot.bottomLeft);
    }
}
