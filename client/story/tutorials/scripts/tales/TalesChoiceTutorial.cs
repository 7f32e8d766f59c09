using Corvane.Gui;
using Corvane.Gui.Story;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Explains that the player can decide how a tale continues. Starts when the player is about to answer no for the first time.</summary>
public static class TalesChoiceTutorial
{
    // The names are also the keys of the translations.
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
        using var preview = PreviewInscription(screen, tales);
        await TutorialSteps.AnyTap().Highlight(screen.Signpost).ShowText(text_1, meylin, TextPlace);
        await TutorialSteps.AnyTap()
            .Highlight(screen.Signpost)
            .ShowText(text_2, meylin, TextPlace)
            .AddArrow(screen.yesButton, Pivot.middleLeft, animate: false);
        // Only the first question of a tale comes with a recommendation.
        if (Tales.InstanceReadonly.progress is { AnyChoiceCompleted: false })
            await TutorialSteps.AnyTap().Highlight(screen.Signpost).ShowText(text_3, meylin, TextPlace);
    }

    /// <summary>Lights up all letters of the tale's inscription again and again, until the result is disposed.</summary>
    static Finally PreviewInscription(TaleChoiceScreen screen, GameSceneTales tales)
    {
        int letters = tales.TotalRewardAmount;
        float earnedShare = letters == 0 ? 0 : (float)tales.CurrentRewardAmount / letters;
        screen.SetProgress(letters, duration: 2, loop: true, startValue: earnedShare);
        return new(() =>
        {
            if (!screen.IsDestroyed && tales.ActiveTale != null)
                screen.SetCurrentProgress();
        });
    }
}
