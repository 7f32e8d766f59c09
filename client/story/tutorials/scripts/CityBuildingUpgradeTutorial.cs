using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Story;
using Corvane.Streets;
using Corvane.Town;

namespace Corvane.Tutorials;

/// <summary>Teaches the player to upgrade a house.</summary>
public static class CityBuildingUpgradeTutorial
{
    static readonly Lkey text_1 = "Lily's house can grow. Click it.";
    static readonly Lkey text_2 = "More rooms, more people. The old harbour opens only for a large town.";
    static readonly Lkey text_3 = "Large houses also want hearts. Cafés and schools bring them.";

    /// <summary>The position to the left of a house, for a character who explains it.</summary>
    public static readonly Pivot BesideHouse = new(-.12f, .3f, 135);

    static CharacterData meylin => GlobalConfigs.Instance.characters.meylin;

    /// <summary>Lily's house, which is the first house of the town.</summary>
    public static CityBuildingBehaviour? House =>
        GameScenePlayerCity.Get()?.GetCharacterBuilding(CityBuildingType.House, 0, GlobalConfigs.Instance.characters.lily);

    public static async Task Start() => await TutorialSystem.Start(TutorialId.CityBuildingUpgrade, Steps,
        when: !Tutorial.InstanceReadonly.IsFinished(TutorialId.CityBuildingUpgrade)
            && House is { clientLevel: 1, CanUpgradeNow: true, upgradeInProgress: false });

    /// <summary>Waits until the player has started the construction on the screen of a building.</summary>
    public static async Task ScreenSteps(Lkey text, CharacterData character)
    {
        var screen = await TutorialHelpers.WaitForScreen<CityBuildingScreen>(active: true);
        await TutorialHelpers.WaitForActivate(screen.ApplyButton);
        await TutorialSteps.ForceClickUI(screen.ApplyButton, pivot: Pivot.middleLeft).ShowText(text, character).Track("Click upgrade");
    }

    static async Task Steps()
    {
        var house = House ?? throw new AbortTutorialException("No house");
        await ScreenController.Instance.CloseAllScreens();
        await TutorialSteps.MoveToCharacterEntityTap(meylin, house, text_1, BesideHouse, animation: CharacterAnimType.Greeting, label: "Tap Building");
        await ScreenSteps(text_2, meylin);
        await TutorialSystem.CompleteTutorial(TutorialId.CityBuildingUpgrade);
        await TutorialSteps.MoveToCharacterAnyTap(meylin, house, text_3, BesideHouse);
    }
}
