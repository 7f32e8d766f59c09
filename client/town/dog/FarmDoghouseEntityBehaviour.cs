using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Gui.Town;
using Corvane.Services;

namespace Corvane.Town;

/// <summary>The doghouse or, before it is built, the lot at which the player waits for the dog and its house.</summary>
/// <remarks>
/// A quest announces the dog. Then the player waits for the dog, waits for its house, and gets a reward for the house. A sign shows the current step, and a
/// click completes it after the wait. Later clicks collect daily rewards. While a premium doghouse is on sale, the player can buy it at any step. It ends the
/// waits, and the dog comes with it.
/// </remarks>
public sealed class FarmDoghouseEntityBehaviour : CityBuildingBehaviour
{
    /// <summary>The sign above the lot. It shows the current step.</summary>
    FarmDogUnlockTooltip? _dogUnlockTooltip;

    /// <summary>The state of the dog for which the model was last updated.</summary>
    FarmDogState _shownState;

    /// <summary>Whether a click may open the dog's tooltip. Decided when the press begins, because the press closes the tooltip if it is open.</summary>
    bool _mayOpenDogTooltip = true;

    /// <summary>What a click continues: nothing yet, the wait for the dog or its house, the reward for the house, or the dog's daily reward.</summary>
    enum Step { None, Wait, HouseReward, DailyReward }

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

    /// <summary>Whether the player has completed the quest that announces the dog, but the dog hasn't arrived.</summary>
    static bool IsDogAnnounced => FarmDogData.Instance.GetRequirement() is null && !Dog.UnlockedDog;

    static FarmDog Dog => FarmDog.InstanceReadonly;

    /// <summary>The first step that applies. The dog is already there while its house is being built, so the daily reward comes last.</summary>
    static Step CurrentStep => Dog switch
    {
        { endTime.IsNull: false } => Step.Wait,
        { CanClaimDoghouseReward: true } => Step.HouseReward,
        { UnlockedDog: true } => Step.DailyReward,
        _ => Step.None,
    };

    public override AssetReferenceGameObject? GetView() => profileSlot.IsBuilt ? base.GetView() : null;

    /// <summary>Adds a construction site around the doghouse. <see cref="HideConstructView"/> removes it with an animation.</summary>
    public Task AddConstructView() => Site.Add();
    public Task HideConstructView() => Site.Remove();

    /// <summary>Updates the sign above the doghouse, and the dog's eyes in a window of the farmhouse.</summary>
    public void UpdateDogState()
    {
        ShowEyes(IsDogAnnounced || activeTooltip is EntityActiveQuestTooltip);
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
        // A premium doghouse is the last one. If the reward for the first doghouse is collected, too, nothing changes any more.
        if (!Dog.BuiltPremiumDoghouse || !Dog.claimedDoghouseReward)
            OwnWhileSpawned(FarmDog.Follow(OnFarmDogChanged));
    }

    protected override Task OnTapBuilt()
    {
        if (Farm is not { } farm)
            return Task.CompletedTask;
        return CurrentStep switch
        {
            // If the wait isn't over, this only shows the remaining time.
            Step.Wait => farm.TryFinishDogState(),
            Step.HouseReward => ClaimDoghouseReward(),
            Step.DailyReward => farm.TryClaimDailyReward(_mayOpenDogTooltip),
            // Towns from older versions can have a doghouse without a dog.
            _ => profileSlot.IsBuilt ? ShowName() : Task.CompletedTask,
        };
    }

    /// <summary>Shows the sign during a wait and for the reward. While the dog has a tooltip, the sign is hidden.</summary>
    protected override void UpdateSigns() =>
        ShowSign(ref _dogUnlockTooltip, CurrentStep is Step.Wait or Step.HouseReward && Farm is not { IsDogEntityTooltipShown: true });

    protected override void OnShowQuestTooltip() => ShowEyes(true);

    /// <summary>Shows or hides the dog's eyes in the farmhouse. They are visible while the dog is announced, and while a quest waits at the doghouse.</summary>
    void ShowEyes(bool isVisible) => Farm?.FarmMainHouseEntity?.EnableUnlockingDogAnimState(isVisible);

    void OnFarmDogChanged()
    {
        UpdateDogState();
        if (_shownState == Dog.state)
            return;
        _shownState = Dog.state;
        ShowNewDoghouse().Forget();
    }

    async Task ShowNewDoghouse()
    {
        await UpdateFromProfile();
        if (!Dog.BuiltPremiumDoghouse)
            return;
        // A construction site hides a premium doghouse until the screens of its purchase have closed.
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
