using Corvane.Gui.Story;

namespace Corvane.Story;

/// <summary>Explains that the player has missed some letters of a tale's inscription, which the main reward requires. "Photo" means such a letter.</summary>
public static class TalesFailPhotoTutorial
{
    // The names are also the keys of the translations.
    static readonly Lkey text_1 = "We missed a few letters this time.";
    static readonly Lkey text_2 = "The main prize needs them. Next time we'll be early.";

    /// <param name="taleScreen">The screen of the tale, which must be open.</param>
    public static async Task Start(TaleScreen taleScreen) =>
        await TutorialSystem.Start(TutorialId.TalesFailPhoto, () => Steps(taleScreen), when: Tales.InstanceReadonly.progress is { AnyMissedReward: true });

    static async Task Steps(TaleScreen taleScreen)
    {
        var meylin = GlobalConfigs.Instance.characters.meylin;
        await TutorialSteps.AnyTap().ShowText(text_1, meylin, Pivot.bottomLeft);
        var words = taleScreen.progressView;
        if (GameSceneTales.Get() is { ActiveTale: { } tale })
            words.rewardTooltip.Show(words.lastRewardButton, tale, index: -1); // the last reward
        // The text is narrower than usual, which leaves more space for the tooltip.
        await TutorialSteps.AnyTap().Highlight(words).ShowText(text_2, meylin, Pivot.bottomLeft, wpart: .68f);
    }
}
