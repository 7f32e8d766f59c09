/*
 * Guides the player from the academy building through two screens to the upgrade of a factory,
 * with the bakery as the example. TryStart checks that the tutorial is unfinished and the
 * building's prerequisites are completed, then passes the building to Steps. Steps has the bakery
 * and one of its upgrades clicked, and repeats Pay while the upgrades screen is in the stack.
 */
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Tutorials;

/// <summary>Teaches the player to improve a factory in the academy.</summary>
public static class RecipesUpgradeTutorial
{
    static readonly Lkey text1_1 = "Here we teach factories to work better. Strictly speaking, we teach the gears.";
    static readonly Lkey text1_2 = "The bakery is ready for its first lesson. Click it.";
    static readonly Lkey text1_3 = "Choose what to improve. All at once is impossible. I tried.";
    static readonly Lkey text1_4 = "A lesson costs coins and paper. Avani makes paper from yesterday's news.";
    static readonly Lkey text1_5 = "Come back when a factory seems slow. There is always one more lesson.";

    static CharacterData professor => GlobalConfigs.Instance.characters.professor;

    public static async Task TryStart()
    {
        if (!Tutorial.InstanceReadonly.IsFinished(TutorialId.RecipesUpgrade)
            && GameScenePlayerCity.Get()?.GetSlot<AcademyEntityBehaviour>() is { PrerequisitesCompleted: true } academy)
            await TutorialSystem.Start(TutorialId.RecipesUpgrade, () => Steps(academy));
    }

    static async Task Steps(AcademyEntityBehaviour academy)
    {
        await ScreenController.Instance.CloseAllScreens();
        await TutorialHelpers.MoveCameraTo(academy);
        var center = await TutorialSteps.ForceOpen<UpgradesCenterScreen>(professor, [academy], text1_1);
        // Aborts both when there is no button for the bakery and when its IsRunning is false,
        // because the next step forces a click on it.
        if (center.GetUpgradeButton(GlobalConfigs.Instance.entities.bakery) is not { IsRunning: true } bakery)
            throw new AbortTutorialException("No Bakery Upgrade");
        await TutorialSteps.ForceClickUI(bakery).ShowText(text1_2, professor);
        var screen = await TutorialHelpers.WaitForScreen<UpgradesScreen>(active: true);

        UpgradeView[] choices = [.. screen.GetUpgradableViews()];
        if (choices.Length == 0)
            throw new AbortTutorialException("Nothing to upgrade");
        // A click counts if it hits a choice itself or something below it, so parts of a choice
        // work too.
        var choosing = TutorialSteps.FilterUIClick(pressed => choices.Any(choice => pressed == choice.Object || pressed.IsBelow(choice)));
        // Makes each choice clickable, but only the first gets an arrow: three choices give three
        // targets and one arrow.
        foreach (var choice in choices)
            choosing = choosing.AllowUIObject(choice, addArrow: choice == choices[0]);
        await choosing.ShowText(text1_3, professor);

        var screens = ScreenController.Instance;
        // If an offer closes and the upgrades screen is still in the stack, the payment step
        // starts again.
        while (screens.HasInStack(screen))
            await Pay(screens, screen, choices);
        // The player may have left these screens to get missing items.
        if (!screens.HasInStack(center))
            return;
        await TutorialHelpers.WaitForScreen<UpgradesCenterScreen>(active: true);
        await TutorialSteps.AnyTap().ShowText(text1_5, professor);
    }

    /// <summary>Lets the player pay for an upgrade, choose another one or close the screen. Ends when the screen or an offer above it has closed.</summary>
    static async Task Pay(ScreenController screens, UpgradesScreen screen, UpgradeView[] choices)
    {
        // Another top screen can mean that this one has closed or that an offer covers it. The
        // check of the stack below tells these cases apart.
        var paying = TutorialSteps.Condition(() => screens.Peek() != screen)
            .AllowUIObject(screen.UpgradeButton, pivot: Pivot.middleLeft)
            .AllowUIObject(TutorialSteps.GetCross(screen), addArrow: false);
        // The choices stay clickable, so the player can switch to another upgrade before paying.
        foreach (var choice in choices)
            paying = paying.AllowUIObject(choice, addArrow: false);
        await paying.ShowText(text1_4, professor);
        // If the player lacks something, an offer opens in front of the screen.
        if (screens.HasInStack(screen) && screens.Peek() is { } offer)
            await TutorialSteps.AllowScreen(offer);
    }
}
