using Corvane.Gui;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A building in the town, which the player upgrades level by level.</summary>
/// <remarks>Special buildings derive from this class and override <see cref="OnTapBuilt"/>. Properties always read the current profile.</remarks>
public partial class CityBuildingBehaviour : CitySlotBehaviour<CityBuildingSlotData, CityBuildingInstanceData, PlayerCitySlotBuilding>, ISpeedable
{
    static readonly Color Unbuilt = new(.6f, .6f, .6f);

    /// <summary>The visible level, or 0 if nothing is built. In a locked district, the level that the building gets when the district is unlocked.</summary>
    public int clientLevel => District.Unlocked ? profileSlot.level : sceneSlot.initialLevel;

    public bool isBuilt => clientLevel > 0;

    /// <summary>Whether the building has another level. Always false in a locked district.</summary>
    public bool canUpgrade => District.Unlocked && clientLevel < slotData.availableLevels.Length;

    /// <summary>Whether an upgrade has started and isn't finished yet. False if the next level was removed from the configuration in the meantime.</summary>
    public bool upgradeInProgress => canUpgrade && profileSlot.BuildInProgress;

    /// <summary>The settings of the next level. Only available if <see cref="canUpgrade"/> is true.</summary>
    public CityBuildingSlotLevelData levelData => slotData.availableLevels[clientLevel];

    public bool CanBuildNow => Interactable && clientLevel < 1 && !AnyRequirements;

    /// <summary>Whether the time of the current upgrade is up, so that the player can finish it.</summary>
    public bool CanFinishBuild => upgradeInProgress && profileSlot.stepTime.Passed;

    /// <summary>Whether the player's level is high enough for the building's next level. Other requirements may be unmet.</summary>
    public bool CanUpgrade => canUpgrade && Missing?.GetRequirementByType(Requirement.Type.Level) is null;

    public bool CanUpgradeNow => clientLevel > 0 && canUpgrade && Missing is null;

    /// <summary>Whether construction of the next level can start. Doesn't check whether the player can pay for it.</summary>
    public bool CanBegin => !upgradeInProgress && (CanBuildNow || CanUpgradeNow);

    public bool CanPay => Inventory.InstanceReadonly.Enough(levelData.cost);

    /// <summary>Whether construction signs may appear. False if the next level requires more prosperity than is possible at the player's level.</summary>
    public virtual bool CanShowTooltip =>
        Missing is not { } missing || (missing.GetRequirementByType(Requirement.Type.Prosperity)?.value ?? 0) <= ItemsMap.Instance.CurrentMaxProsperity;

    /// <summary>Whether the building is mirrored. Always false for an empty lot.</summary>
    public override bool IsFlip => base.IsFlip && (clientLevel > 0 || CanFinishBuild);

    /// <summary>The state of the paving, which is the level of the building.</summary>
    public override int AreaStateIndex => clientLevel;

    public bool HasCharacter(CharacterData character) => sceneSlot.characters.Contains(character);

    /// <summary>Returns the population and prosperity that the building gives now.</summary>
    public IEnumerable<ProfitInfo> GetProfitInfo() => ProfitInfo.Get(profileSlot.population, profileSlot.prosperity);

    /// <summary>Returns the population, the prosperity and the rewards that the next level adds, each with its icon.</summary>
    public IEnumerable<(string Icon, int Amount)> GetNextGains()
    {
        if (!canUpgrade)
            yield break;
        var (now, next) = (profileSlot, levelData);
        if (next.population > 0)
            yield return ("population", next.population - now.population);
        if (next.prosperity > 0)
            yield return ("prosperity", next.prosperity - now.prosperity);
        foreach (var reward in next.reward.WithoutUselessExperience())
            yield return (reward.GetIcon(), reward.amount);
    }

    /// <summary>Returns the model for a level, where 0 is the first. A level without its own model has that of the level below.</summary>
    public AssetReferenceGameObject GetViewForLevel(int viewLevel)
    {
        for (int i = viewLevel; i >= 0; i--)
            if (slotData.availableLevels.At(i)?.levelView is { } view && !view.IsNull())
                return view;
        return slotData.mainView;
    }

    public override AssetReferenceGameObject GetDefaultView() => GetViewForLevel(Math.Max(clientLevel - 1, 0));

    public override AssetReferenceGameObject? GetView()
    {
        if (!CanShow)
            return null;
        if (clientLevel < 1)
            return CanFinishBuild ? GetViewForLevel(clientLevel) : base.GetView();
        if (WornSkin is { } skin)
            return skin.view;
        return GetViewForLevel(CanFinishBuild ? clientLevel : clientLevel - 1);
    }

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        // If there is no model for the empty lot, the future building is shown in grey.
        View!.mainColor = District.Unlocked && clientLevel < 1 && slotData.emptyView.IsNull() ? Unbuilt : Color.White;
    }

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        OwnWhileSpawned(() => _constructTimer?.Stop());
        if (clientLevel < 1 || upgradeInProgress)
            ShowBuildTooltip();
        OwnWhileSpawned(PlayerCity.Follow(UpdateTooltips));
        OwnWhileSpawned(EventManager.Instance.AddHandler<TutorialSystem.Changed>(_ => UpdateSigns()));
        FollowOrders();
        FollowQuests();
    }
}
