using Corvane.Gui;
using Corvane.Gui.Story;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Explains that the player can decide how a tale continues.</summary>
public static class TalesChoiceTutorial
{
    static readonly Lkey text_1 = "Now and then, the story asks you to choose.";
    static readonly Lkey text_2 = "Some answers open scenes you wouldn't see otherwise.";
    static readonly Lkey text_3 = "I'd light the lamps. But I'm only the assistant.";

    /// <summary>The position of the speaking character, at the left side of the screen.</summary>
    static readonly Pivot TextPlace = Pivot.middleLeft + new Vector2(0, .05f);

    public static async Task Start() => await TutorialSystem.Start(TutorialId.TalesChoice, Steps);

    static async Task Steps()
    {
        var meylin = GlobalConfigs.Instance.characters.meylin;
        if (ScreenController.Instance.GetTopScreen<TaleChoiceScreen>() is not { } screen || GameSceneTales.Get() is not { ActiveTale: not null } tales)
            throw new AbortTutorialException("No question of a tale is open");
        int total = tales.TotalRewardAmount;
        screen.SetProgress(total, 2, loop: true, total == 0 ? 0 : (float)tales.CurrentRewardAmount / total);
        using var end = new Finally(() =>
        {
            if (!screen.IsDestroyed && tales.ActiveTale != null)
                screen.SetCurrentProgress();
        });
        await TutorialSteps.AnyTap().Highlight(screen.Signpost).ShowText(text_1, meylin, TextPlace);
        await TutorialSteps.AnyTap()
            .Highlight(screen.Signpost)
            .ShowText(text_2, meylin, TextPlace)
            .AddArrow(screen.yesButton, Pivot.middleLeft, animate: false);
        if (Tales.InstanceReadonly.progress is { AnyChoiceCompleted: false })
            await TutorialSteps.AnyTap().Highlight(screen.Signpost).ShowText(text_3, meylin, TextPlace);
    }
}
