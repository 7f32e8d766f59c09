using Corvane.Gui;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A building in the town, which the player upgrades level by level. Also the empty lot before the building exists.</summary>
/// <remarks>
/// This part contains the building's level and the conditions for the next one. The others are named after their topics, such as the model, clicks and
/// upgrades. Special buildings derive from this class and override <see cref="OnTapBuilt"/>. Properties always read the current profile.
/// </remarks>
public partial class CityBuildingBehaviour : CitySlotBehaviour<CityBuildingSlotData, CityBuildingInstanceData, PlayerCitySlotBuilding>, ISpeedable
{
    /// <summary>The finished level, or 0 if nothing is built. In a locked district, the level that the building gets when the district is unlocked.</summary>
    public int clientLevel => District.Unlocked ? profileSlot.level : sceneSlot.initialLevel;

    public bool isBuilt => clientLevel > 0;

    /// <summary>Whether an upgrade has started and isn't finished yet. False if the next level was removed from the configuration in the meantime.</summary>
    public bool upgradeInProgress => canUpgrade && profileSlot.BuildInProgress;

    public bool CanFinishBuild => upgradeInProgress && profileSlot.stepTime.Passed;

    /// <summary>The settings of the next level. Only available if <see cref="canUpgrade"/> is true.</summary>
    public CityBuildingSlotLevelData levelData => slotData.availableLevels[clientLevel];

    // The conditions for the next level. Each of the first three includes the one before.

    /// <summary>Whether the building has another level, even if the player can't build it yet. Always false in a locked district.</summary>
    public bool canUpgrade => District.Unlocked && clientLevel < slotData.availableLevels.Length;

    /// <summary>Whether the player's level is high enough for the building's next level. Other requirements may be unmet.</summary>
    public bool CanUpgrade => canUpgrade && !IsPlayerLevelTooLow;

    /// <summary>Whether the building exists and the player meets all requirements for its next level. Stays true during the upgrade.</summary>
    public bool CanUpgradeNow => isBuilt && canUpgrade && Missing is null;

    /// <summary>Whether nothing is built yet and all requirements are met, also those for other buildings. Stays true during the construction.</summary>
    public bool CanBuildNow => Interactable && !isBuilt && !AnyRequirements;

    /// <summary>Whether construction of the next level can start. Doesn't check whether the player can pay for it.</summary>
    public bool CanBegin => !upgradeInProgress && (CanBuildNow || CanUpgradeNow);

    /// <summary>Whether the player has the price of the next level. Only available if <see cref="canUpgrade"/> is true.</summary>
    public bool CanPay => Inventory.InstanceReadonly.Enough(levelData.cost);

    bool IsPlayerLevelTooLow => Missing?.GetRequirementByType(Requirement.Type.Level) is not null;

    public bool HasCharacter(CharacterData character) => sceneSlot.characters.Contains(character);
    public IEnumerable<ProfitInfo> GetProfitInfo() => ProfitInfo.Get(profileSlot.population, profileSlot.prosperity);

    /// <summary>Returns the population, the prosperity and the rewards that the next level adds, each with its icon.</summary>
    public IEnumerable<(string Icon, int Amount)> GetNextGains()
    {
        if (!canUpgrade)
            yield break;
        // The settings contain the totals that the building gives at that level.
        if (levelData.population > 0)
            yield return ("population", levelData.population - profileSlot.population);
        if (levelData.prosperity > 0)
            yield return ("prosperity", levelData.prosperity - profileSlot.prosperity);
        foreach (var reward in levelData.reward.WithoutUselessExperience())
            yield return (reward.GetIcon(), reward.amount);
    }

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        if (!isBuilt || upgradeInProgress)
            ShowBuildTooltip();
        OwnWhileSpawned(PlayerCity.Follow(UpdateTooltips));
        OwnWhileSpawned(EventManager.Instance.AddHandler<TutorialSystem.Changed>(_ => UpdateSigns()));
        FollowOrders();
        FollowQuests();
    }
}
