using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Trade;
using Corvane.Story;
using Corvane.Town;
using Corvane.Trade;

namespace Corvane.Tutorials;

/// <summary>Teaches the player to buy a chest with a decoration at the bureau, and to earn compasses for more chests at the bureau's desk.</summary>
public static class ArchitectureBureauTutorial
{
    /// <summary>How long the new decoration is shown, in seconds. A click ends that earlier.</summary>
    const float LookTime = 5;

    static readonly Lkey bureau_text_1 = "Welcome to the bureau. The town's best ideas are kept in... ah yes, drawers.";
    static readonly Lkey bureau_text_2 = "Each case holds a decoration for the streets. Even I forget which.";
    static readonly Lkey bureau_text_3 = "The first one is a gift. Forty-one centimetres. I measured.";
    static readonly Lkey desk_text_1 = "Good drawings need happy neighbours. Their wishes lie on this desk.";
    static readonly Lkey desk_text_2 = "Bring what they ask for, and the town thanks you in coins.";
    static readonly Lkey desk_text_3 = "Finish them all in time, and you get compasses for new cases.";

    static CharacterData william => GlobalConfigs.Instance.characters.william;

    /// <summary>Whether the tutorial should start now. A click on the bureau then starts it instead of opening the bureau's screen.</summary>
    public static bool IsDue => TutorialSystem.IsDue(TutorialId.ArchitectureBureau);

    static GameScenePlayerCity? City => GameScenePlayerCity.Get();

    /// <summary>Whether the town already has the decoration from the first chest, because the player has won it elsewhere.</summary>
    static bool HasGift => City?.GetSlots<SurpriseDecorBehaviour>()
        .Any(decoration => decoration.slotData == ArchitectureBureauData.Instance.tutorialDecorReward && decoration.profileSlot.IsBuilt) == true;

    public static async Task TryStart() => await TutorialSystem.Start(TutorialId.ArchitectureBureau, Steps,
        when: !Tutorial.InstanceReadonly.IsFinished(TutorialId.ArchitectureBureau) && ArchitectureBureauData.Instance.GetRequirement() is null);

    static async Task Steps()
    {
        await ScreenController.Instance.CloseAllScreens();
        if (!HasGift)
        {
            await BuyCase();
            // When the screens have closed, let the player look at the new decoration in the town.
            await TutorialSteps.Condition(() => !ScreenController.Instance.IsScreen<ArchitectureBureauScreen>());
            await TutorialSteps.AnyTap().Timeout(LookTime, abort: false);
        }
        await ShowDesk();
    }

    static async Task BuyCase()
    {
        var bureau = City?.GetSlot<ArchitectureBureauEntityBehaviour>() ?? throw new AbortTutorialException("No bureau");
        // The first chest should look like a gift, but it costs compasses, which the player gets when the tutorial starts. Hide them from the counter.
        var gift = TutorialData.Instance.GetRequired(TutorialId.ArchitectureBureau, out _) is [var compasses, ..] ? new FakeStack(compasses).Fly() : null;
        BureauItemView? first = null;
        try
        {
            var screen = await TutorialSteps.MoveToCharacterOpen<ArchitectureBureauScreen>(
                william, [bureau], bureau_text_1, TutorialHelpers.BesideBuilding, Pivot.center);
            first = screen.ChestCards.FirstOrDefault() ?? throw new AbortTutorialException("No case at the bureau");
            first.IsFree = true;
            await TutorialSteps.AnyTap().ShowText(bureau_text_2, william);
            await TutorialSteps.Condition(() => ScreenController.Instance.IsScreen<ArchitectureBureauAwardScreen>())
                .AllowUIObject(first.BuyChestButton, pivot: Pivot.middleLeft)
                .ShowText(bureau_text_3, william);
        }
        finally
        {
            gift?.Dispose();
            // If the tutorial ends before the purchase, the chest shows its price again.
            first.Alive()?.IsFree = false;
        }
        await TutorialSteps.AllowScreen(await TutorialHelpers.WaitForScreen<ArchitectureBureauAwardScreen>(active: true));
    }

    static async Task ShowDesk()
    {
        var desk = City?.GetSlot<BureauDeskEntityBehaviour>() ?? throw new AbortTutorialException("No bureau desk slot");
        await TutorialHelpers.MoveCameraTo(desk);
        var screen = await TutorialSteps.ForceOpen<BureauOrderScreen>(william, [desk], desk_text_1);
        await TutorialSteps.AnyTap().ShowText(desk_text_2, william).AddArrow(screen.RequiredList, Pivot.middleLeft, animate: false);
        var step = TutorialSteps.AnyTap().ShowText(desk_text_3, william);
        screen.ProgressView.PlayLoopedBarAnim(() => !step.IsCompleted).Forget();
        await step;
        screen.ProgressView.Setup();
    }
}
