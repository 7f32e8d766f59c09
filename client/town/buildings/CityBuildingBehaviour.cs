using Corvane.Gui;
using Corvane.Modules;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A building of the town, with levels. Each takes a step of construction, which the player begins and ends.</summary>
/// <remarks>Special buildings derive from it and say what a tap on them opens. Everything is read from the profile at the moment when it is asked for.</remarks>
public partial class CityBuildingBehaviour : CitySlotBehaviour<CityBuildingSlotData, CityBuildingInstanceData, PlayerCitySlotBuilding>, ISpeedable
{
    static readonly Color Unbuilt = new(.6f, .6f, .6f);

    /// <summary>What the player sees of it: in a closed district, what stands there from the start.</summary>
    public int clientLevel => District.Unlocked ? profileSlot.level : sceneSlot.initialLevel;

    public bool isBuilt => clientLevel > 0;

    /// <summary>It has a further level.</summary>
    public bool canUpgrade => District.Unlocked && clientLevel < slotData.availableLevels.Length;

    /// <summary>A step was begun, and not ended yet. Its level may be gone from the content since then.</summary>
    public bool upgradeInProgress => canUpgrade && profileSlot.BuildInProgress;

    /// <summary>The next level.</summary>
    public CityBuildingSlotLevelData levelData => slotData.availableLevels[clientLevel];

    public bool CanBuildNow => Interactable && clientLevel < 1 && !AnyRequirements;

    /// <summary>The time of the step is up.</summary>
    public bool CanFinishBuild => upgradeInProgress && profileSlot.stepTime.Passed;

    /// <summary>It could have its next level, but for things that the player can work on at this level.</summary>
    public bool CanUpgrade => canUpgrade && Missing?.GetRequirementByType(Requirement.Type.Level) is null;

    public bool CanUpgradeNow => clientLevel > 0 && canUpgrade && Missing is null;

    /// <summary>It can be built or enlarged, as far as the town and the player's level go.</summary>
    public bool CanBegin => !upgradeInProgress && (CanBuildNow || CanUpgradeNow);

    /// <summary>The player has what the next level takes.</summary>
    public bool CanPay => Inventory.InstanceReadonly.Enough(levelData.cost);

    /// <summary>False while the player's level doesn't even allow the prosperity that it needs.</summary>
    public virtual bool CanShowTooltip => Missing is not { } missing || (missing.GetRequirementByType(Requirement.Type.Prosperity)?.value ?? 0) <= ItemsMap.Instance.CurrentMaxProsperity;

    /// <summary>An unbuilt lot lies as any other.</summary>
    public override bool IsFlip => base.IsFlip && (clientLevel > 0 || CanFinishBuild);

    /// <summary>The ground follows the level.</summary>
    public override int AreaStateIndex => clientLevel;

    public bool HasCharacter(CharacterData character) => sceneSlot.characters.Contains(character);

    /// <summary>What it gives the town now.</summary>
    public IEnumerable<ProfitInfo> GetProfitInfo() => ProfitInfo.Get(profileSlot.population, profileSlot.prosperity);

    /// <summary>What the next level brings the town and the player, by the names of their pictures. A house without more room says so, too.</summary>
    public IEnumerable<(string Icon, int Amount)> GetNextGains()
    {
        if (!canUpgrade)
            yield break;
        var (now, next) = (profileSlot, levelData);
        if (next.population > 0)
            yield return ("population", next.population - now.population);
        if (next.prosperity > 0)
            yield return ("prosperity", next.prosperity - now.prosperity);
        foreach (var reward in next.reward.Useful())
            yield return (reward.GetIcon(), reward.amount);
    }

    /// <summary>What it looks like at a level.</summary>
    /// <param name="viewLevel">From 0. A level without a look of its own has that of the one before.</param>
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
        // Without a look for empty lots, it shows in grey what could stand here.
        View!.mainColor = District.Unlocked && clientLevel < 1 && slotData.emptyView.IsNull() ? Unbuilt : Color.White;
    }

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        if (clientLevel < 1 || upgradeInProgress)
            ShowBuildTooltip();
        OwnWhileSpawned(PlayerCity.Follow(UpdateTooltips));
        OwnWhileSpawned(EventManager.Instance.AddHandler<TutorialSystem.Changed>(_ => UpdateSigns()));
        if (sceneSlot.characters.Length > 0)
            OwnWhileSpawned(Orderboard.Follow(UpdateOrderTooltip));
        FollowQuests();
    }

    protected override void OnDespawn()
    {
        _constructTimer?.Stop();
        _orderTimer?.Stop();
        base.OnDespawn();
    }
}
