using Corvane.Farm;
using Corvane.Gui;
using Corvane.Story;
using Corvane.Streets;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Tutorials;

/// <summary>Teaches the player to build the first house, and then to buy another field. Leaves out what the player has already done.</summary>
public static class PopulationAndFieldTutorial
{
    // The texts about the house, and then those about the field. Their names are also the keys of the translations.
    static readonly Lkey text_1 = "The smell of bread has got about. The first people want to come home.";
    static readonly Lkey text_2 = "They'll need a roof. Click this plot.";
    static readonly Lkey text_3 = "Click, and the building work begins. I've checked the plans twice.";
    static readonly Lkey text_4 = "Lily is waiting with her suitcases. Let's hurry the builders: it's free this time.";
    static readonly Lkey text_5 = "Done. Click the house and let her in.";
    static readonly Lkey text_6 = "More people, more bread, dear. We need another field.";
    static readonly Lkey text_7 = "Open the shop and drag a field onto the farm.";
    static readonly Lkey text_8 = "Drag the field onto the farm."; // Not shown at present.
    static readonly Lkey text_9 = "Find it a good spot."; // Not shown at present.
    static readonly Lkey text_10 = "Good soil. My mother would have nodded.";
    static readonly Lkey text_11 = "Homes bring people, and people open new buildings. Keep both growing.";

    static CommonCharacters People => GlobalConfigs.Instance.characters;
    static PlayerEntityData Field => GlobalConfigs.Instance.entities.field;

    public static async Task Start()
    {
        if (Tutorial.InstanceReadonly.IsFinished(TutorialId.PopulationAndField))
            return;
        bool hasMovedCamera = false;
        var result = await TutorialSystem.Start(TutorialId.PopulationAndField, async () => hasMovedCamera = await Steps());
        // The steps have moved the camera to the house or the field. Now the view gets its usual size.
        if (result == TutorialSystem.Result.Finished && hasMovedCamera && WorldController.Instance is { IsAtHome: true } world)
            await world.SetCameraSizeAsync(LandData.Instance.camera.startSize);
    }

    /// <returns>Whether the steps have moved the camera. False if there was nothing left to do.</returns>
    static async Task<bool> Steps()
    {
        var house = CityBuildingUpgradeTutorial.House ?? throw new AbortTutorialException("No house");
        if (house.isBuilt && !NeedsField())
            return false;
        await ScreenController.Instance.CloseAllScreens();
        if (!house.isBuilt)
            await Build(house);
        if (NeedsField())
            await AddField();
        return true;
    }

    /// <summary>Returns whether the player has no more fields than at the start of the game, and can buy one.</summary>
    static bool NeedsField()
    {
        int atStart = GlobalConfigs.Instance.homeScene!.initialMap.Count(placed => Field.Equals(placed.entityData));
        int now = PlayerMap.InstanceReadonly.objects.CountOf(Field.itemId);
        return now <= atStart && ShopData.Instance.IsOnSale(Field);
    }

    /// <summary>Waits until the player has built the house. If the construction has already started, continues there.</summary>
    static async Task Build(CityBuildingBehaviour house)
    {
        await TutorialHelpers.MoveToCharacter(People.meylin, house, CityBuildingUpgradeTutorial.BesideHouse, CharacterAnimType.Greeting);
        if (!house.upgradeInProgress)
        {
            await TutorialSteps.AnyTap().ShowText(text_1, People.meylin);
            await TutorialSteps.ForceTapWorld(house).ShowText(text_2, People.meylin).Track("Tap Building");
            await CityBuildingUpgradeTutorial.ScreenSteps(text_3, People.meylin);
            await TutorialSteps.Condition(() => house.upgradeInProgress);
        }
        while (!house.CanFinishBuild)
            await OfferSpeedup(house);
        // The construction remains in progress until the player clicks the finished house.
        await TutorialSteps.ForceTapWorld(house, finish: false)
            .AddFinishCondition(() => !house.upgradeInProgress)
            .ShowText(text_5, People.meylin)
            .Track("Complete build");
        await TutorialSteps.Condition(() => !house.UpgradeFinishInProgress);
    }

    /// <summary>Offers to finish the construction immediately. Ends when it is finished, or when the player closes the offer.</summary>
    static async Task OfferSpeedup(CityBuildingBehaviour house)
    {
        var offer = house.ShowSpeedupTooltip();
        await TutorialSteps.Condition(() => house.CanFinishBuild || offer.IsDestroyed || !offer.Shown)
            .AllowUIObject(offer.Button, pivot: Pivot.middleLeft)
            .ShowText(text_4, People.meylin)
            .Track("Speedup build");
        await TutorialSteps.WaitForAllServerRequests();
    }

    static async Task AddField()
    {
        var last = GameScenePlayerMap.Get()?.GetEntities(Field.itemId).LastOrDefault() ?? throw new AbortTutorialException("No fields");
        await TutorialSteps.MoveToCharacterAnyTap(People.lisa, last, text_6, Pivot.bottomLeft, animation: CharacterAnimType.Greeting);
        TutorialBehaviour.Instance.DestroyCharacter(People.lisa);
        var field = await TutorialSteps.SpawnFromShop<FarmEntityBehaviour>(Field, People.lisa, text_7) ?? throw new AbortTutorialException("No field");
        // The player has done everything. If the game ends during the last texts, the tutorial needn't start again.
        await TutorialSystem.CompleteTutorial(TutorialId.PopulationAndField);
        await TutorialHelpers.MoveToCharacter(People.lisa, field, Pivot.bottomLeft);
        await TutorialBehaviour.Instance.SpawnCharacter(People.meylin, field, Pivot.bottomRight);
        await TutorialSteps.AnyTap().ShowText(text_10, People.lisa);
        await TutorialBehaviour.Instance.PlayCharacterAnim(People.meylin, CharacterAnimType.Greeting);
        await TutorialSteps.AnyTap().ShowText(text_11, People.meylin);
    }
}
