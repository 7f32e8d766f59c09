using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Gui.Town;
using Corvane.Services;

namespace Corvane.Town;

/// <summary>The doghouse or, before it is built, the lot at which the player waits for the dog and its house.</summary>
/// <remarks>
/// A quest announces the dog. Three steps follow: a wait for the dog, a wait for its house, and a reward for the house. <see cref="FarmDog.endTime"/> is the
/// end of the current wait, or null. The player can buy a premium doghouse at any time. It ends the waits, and the dog comes with it.
/// </remarks>
public sealed class FarmDoghouseEntityBehaviour : CityBuildingBehaviour
{
    /// <summary>The sign above the lot. It shows the current step.</summary>
    FarmDogUnlockTooltip? _dogUnlockTooltip;

    /// <summary>The state of the dog for which the model was last updated.</summary>
    FarmDogState _shownState;

    /// <summary>Whether a click may open the dog's tooltip. Decided when the press begins, because the press closes the tooltip if it is open.</summary>
    bool _mayOpenDogTooltip = true;

    /// <summary>The priority of clicks. It is higher than that of the farmhouse, so that a click on both goes to the doghouse.</summary>
    public override int tapPriority => (Farm?.FarmMainHouseEntity?.tapPriority ?? 0) + 1;

    /// <summary>Always false, because the doghouse has a sign of its own.</summary>
    public override bool CanShowTooltip => false;

    /// <summary>Whether a click animates the doghouse. False if it only closes the dog's tooltip.</summary>
    protected override bool CanPlayAnimOnTap => _mayOpenDogTooltip || !Dog.UnlockedDog || Farm is { CanClaimDailyReward: true };

    /// <summary>The usual offset of the lot's tooltips, or a lower one before the doghouse is built.</summary>
    protected override Vector3 UICenterOffset => Dog.BuiltAnyDoghouse ? base.UICenterOffset : new(0, -.5f, 0);

    /// <summary>The part of the scene that controls the dog. Null if this scene has none.</summary>
    GameSceneFarmDog? Farm => GameSceneFarmDog.Get(Scene);

    DoghouseSite Site => field ??= new(this);

    static FarmDog Dog => FarmDog.InstanceReadonly;

    /// <summary>Whether the player has completed the quest that announces the dog.</summary>
    static bool IsDogAnnounced => FarmDogData.Instance.dogRequiredQuest is not { } quest || Quests.InstanceReadonly.IsCompleted(quest);

    /// <summary>Returns the model, or null before the doghouse is built.</summary>
    public override AssetReferenceGameObject? GetView() => profileSlot.IsBuilt ? base.GetView() : null;

    /// <summary>Adds a construction site around the doghouse. <see cref="HideConstructView"/> removes it with an animation.</summary>
    public Task AddConstructView() => Site.Add();
    public Task HideConstructView() => Site.Remove();

    /// <summary>Updates the sign above the doghouse, and the dog's eyes in a window of the farmhouse, which announce the dog.</summary>
    public void UpdateDogState()
    {
        bool canStartQuest = activeTooltip is EntityActiveQuestTooltip;
        ShowEyes(canStartQuest || IsDogAnnounced && !Dog.UnlockedDog);
        UpdateSigns();
        // A sign that was already there may need another icon.
        _dogUnlockTooltip?.UpdateView();
    }

    public override void OnTapStarted()
    {
        _mayOpenDogTooltip = !upgradeInProgress && Farm is { CanShowDogEntityTooltip: true };
        base.OnTapStarted();
    }

    protected override async Task OnSpawn()
    {
        _shownState = Dog.state;
        // Without a model, nothing else positions the tooltips.
        ui.CenterOffset = UICenterOffset;
        await base.OnSpawn();
        bool canStillChange = !Dog.BuiltPremiumDoghouse || !Dog.claimedDoghouseReward;
        if (canStillChange)
            OwnWhileSpawned(FarmDog.Follow(OnFarmDogChanged));
    }

    /// <summary>Finishes the current step, if possible. If there is none, collects the dog's daily reward or opens its tooltip.</summary>
    protected override Task OnTapBuilt()
    {
        if (Farm is not { } farm)
            return Task.CompletedTask;
        if (!Dog.endTime.IsNull)
            // If the wait isn't over, this only shows the remaining time.
            return farm.TryFinishDogState();
        if (Dog.CanClaimDoghouseReward)
            return ClaimDoghouseReward();
        if (Dog.UnlockedDog)
            return farm.TryClaimDailyReward(_mayOpenDogTooltip);
        // Towns from older versions can have a doghouse without a dog.
        return profileSlot.IsBuilt ? ShowName() : Task.CompletedTask;
    }

    /// <summary>Shows the sign from the first to the last step. While the dog has a tooltip, the sign is hidden.</summary>
    protected override void UpdateSigns()
    {
        bool hasStep = (Dog.UnlockedDog || IsDogAnnounced) && !Dog.claimedDoghouseReward;
        ShowSign(ref _dogUnlockTooltip, hasStep && Farm is not { IsDogEntityTooltipShown: true });
    }

    /// <summary>Shows the dog's eyes as soon as the player can start its quest.</summary>
    protected override void OnShowQuestTooltip() => ShowEyes(true);

    void ShowEyes(bool isVisible) => Farm?.FarmMainHouseEntity?.EnableUnlockingDogAnimState(isVisible);

    void OnFarmDogChanged()
    {
        UpdateDogState();
        if (_shownState == Dog.state)
            return;
        _shownState = Dog.state;
        ShowNewDoghouse().Forget();
    }

    /// <summary>Shows the current doghouse. A premium one, which is always the last, is unveiled when the screens of its purchase have closed.</summary>
    async Task ShowNewDoghouse()
    {
        await UpdateFromProfile();
        if (!Dog.BuiltPremiumDoghouse)
            return;
        await Site.Add();
        await IAPManager.Instance.WaitForPurchase();
        await Site.Remove();
    }

    async Task ClaimDoghouseReward()
    {
        var response = await new FarmDog.TryClaimDefaultDoghouseReward();
        DropSystem.Drop(response.rewards ?? [], Object.WorldPosition);
    }
}
