using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Explains that the player receives compasses instead of a decoration that the town already has.</summary>
public static class DuplicateSurpriseDecorTutorial
{
    static readonly Lkey text_1 = "Oh. We have this one already. I draw best what I know.";
    static readonly Lkey text_2 = "I'll take it back and give you compasses.";
    static readonly Lkey text_3 = "Golden ones open my best case. I hardly dare to look inside.";

    /// <summary>Explains the compensation for a decoration that the player already has. Does nothing after the first time.</summary>
    /// <remarks>The player can also win chests before the bureau is available, but then the tutorial can't show the bureau.</remarks>
    public static async Task Start(ArchitectureBureauAwardScreen award) => await TutorialSystem.StartNow(TutorialId.DuplicateSurpriseDecor, () => Steps(award),
        when: !Tutorial.InstanceReadonly.IsFinished(TutorialId.DuplicateSurpriseDecor) && ArchitectureBureauData.Instance.GetRequirement() is null);

    static async Task Steps(ArchitectureBureauAwardScreen award)
    {
        var william = GlobalConfigs.Instance.characters.william;
        await TutorialSteps.AnyTap().ShowText(text_1, william);
        award.ShowRewards();
        await TutorialSteps.AnyTap().ShowText(text_2, william);
        await TutorialSteps.Close(award);
        // The chest may come from an event, and then the bureau isn't open.
        if (!ScreenController.Instance.HasInStack<ArchitectureBureauScreen>())
            throw new AbortTutorialException("No bureau screen");
        var bureau = await TutorialHelpers.WaitForScreen<ArchitectureBureauScreen>(active: true);
        var chest = bureau.GetChestForGoldCompass() ?? throw new AbortTutorialException("No chest view");
        await TutorialSteps.AnyTap().ShowText(text_3, william).AddArrow(chest, Pivot.middleTop, animate: false);
    }
}
