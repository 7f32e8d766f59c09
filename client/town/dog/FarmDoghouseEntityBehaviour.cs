using Corvane.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Gui.Town;
using Corvane.Services;

namespace Corvane.Town;

/// <summary>The doghouse. A click unlocks the dog, finishes the construction or collects a reward, whichever is possible now.</summary>
/// <remarks>
/// After a quest, the player waits for the dog (until <see cref="FarmDog.UnlockedDog"/>), then for its house (until <see cref="FarmDog.BuiltAnyDoghouse"/>).
/// <see cref="FarmDog.endTime"/> is the end of either wait. A premium doghouse can be bought at any time, and is ready immediately.
/// </remarks>
public sealed class FarmDoghouseEntityBehaviour : CityBuildingBehaviour
{
    readonly NewestLoad _sites = new();
    FarmDogUnlockTooltip? _dogUnlockTooltip;

    /// <summary>The part of the construction site that removes it with an animation. Null without a site, and while it is loading.</summary>
    ContructFinishView? _finishView;

    FarmDogState _lastDogState;

    /// <summary>Whether this click opens the dog's tooltip if there is no reward to collect. False if the press has just closed the tooltip.</summary>
    bool _showDogEntityTooltip = true;

    /// <summary>The priority of clicks. It is higher than that of the farmhouse, so that a click on both goes to the doghouse.</summary>
    public override int tapPriority => (Farm?.FarmMainHouseEntity?.tapPriority ?? 0) + 1;

    public override bool CanShowTooltip => false;

    /// <summary>Whether a click animates the doghouse. False if it only closes the dog's tooltip.</summary>
    protected override bool CanPlayAnimOnTap => _showDogEntityTooltip || !Dog.UnlockedDog || Farm is { CanClaimDailyReward: true };

    protected override Vector3 UICenterOffset => Dog.BuiltAnyDoghouse ? base.UICenterOffset : new(0, -.5f, 0);

    GameSceneFarmDog? Farm => GameSceneFarmDog.Get(Scene);

    static FarmDog Dog => FarmDog.InstanceReadonly;

    /// <summary>Whether the lot has a doghouse. Old profiles can have one although the dog hasn't arrived.</summary>
    bool HasHouse => profileSlot.level > 0;

    /// <summary>Whether the player knows about the dog: it has arrived, or the quest that announces it is completed.</summary>
    static bool IsDogKnown => Dog.UnlockedDog || FarmDogData.Instance.dogRequiredQuest is not { } quest || Quests.InstanceReadonly.IsCompleted(quest);

    /// <summary>Returns the model, or null before the doghouse is built.</summary>
    public override AssetReferenceGameObject? GetView() => Dog.BuiltAnyDoghouse || HasHouse ? base.GetView() : null;

    public override void OnTapStarted()
    {
        _showDogEntityTooltip = !upgradeInProgress && Farm is { CanShowDogEntityTooltip: true };
        base.OnTapStarted();
    }

    /// <summary>Updates the sign above the doghouse. While the player waits for the dog, also shows its eyes in a window of the farmhouse.</summary>
    public void UpdateDogState()
    {
        bool isAwaited = !Dog.UnlockedDog && IsDogKnown || activeTooltip is EntityActiveQuestTooltip;
        Farm?.FarmMainHouseEntity?.EnableUnlockingDogAnimState(isAwaited);
        UpdateSigns();
        _dogUnlockTooltip?.UpdateView();
    }

    /// <summary>Adds a construction site around the doghouse. <see cref="HideConstructView"/> removes it with an animation.</summary>
    public async Task AddConstructView()
    {
        if (_finishView.Alive() != null || View.Alive() is not { } view)
            return;
        if (GlobalContent.instance?.buildingsContruct.doghouseConstruct is { } construct)
            await _sites.Show(this, construct.InstantiateAsync(view.Object), discard: site => site?.Destroy(),
                show: site => _finishView = site?.Add(new ContructFinishView { hideSound = ContructFinishView.HideSound.PremiumDoghouse }));
    }

    /// <summary>Removes the construction site, also if it is still loading. Completes when it is gone.</summary>
    public async Task HideConstructView()
    {
        _sites.Cancel();
        var site = _finishView.Alive();
        _finishView = null;
        if (site is not { Object.IsLive: true })
            return;
        await site.Hide();
        site.DestroyObject();
    }

    protected override async Task OnSpawn()
    {
        _lastDogState = Dog.state;
        ui.CenterOffset = UICenterOffset;
        await base.OnSpawn();
        // Once the dog has a premium doghouse and the reward is collected, nothing changes any more.
        if (!Dog.BuiltPremiumDoghouse || Dog.CanClaimDoghouseReward)
            OwnWhileSpawned(FarmDog.Follow(OnFarmDogChanged));
    }

    /// <summary>Shows the dog's eyes in a window of the farmhouse, because the quest announces the dog.</summary>
    protected override void OnShowQuestTooltip() => Farm?.FarmMainHouseEntity?.EnableUnlockingDogAnimState(true);

    /// <summary>Does what is possible now, from the dog's arrival to its daily reward.</summary>
    protected override async Task OnTapBuilt()
    {
        if (Farm is not { } farm)
            return;
        bool isWaiting = !Dog.endTime.IsNull;
        if (isWaiting)
            // Finishes the wait if its time is up. Otherwise shows the remaining time.
            await farm.TryFinishDogState();
        else if (Dog.CanClaimDoghouseReward)
        {
            var response = await new FarmDog.TryClaimDefaultDoghouseReward();
            DropSystem.Drop(response.rewards ?? [], Object.WorldPosition);
        }
        else if (!Dog.UnlockedDog && HasHouse)
            await ShowName();
        else
            // Does nothing before the dog has arrived.
            await farm.TryClaimDailyReward(_showDogEntityTooltip);
    }

    void OnFarmDogChanged()
    {
        UpdateDogState();
        if (_lastDogState == Dog.state)
            return;
        _lastDogState = Dog.state;
        ShowNewDoghouse().Forget();
    }

    /// <summary>Shows the sign above the doghouse, unless the dog itself has a tooltip.</summary>
    protected override void UpdateSigns()
    {
        bool hasTask = !Dog.BuiltAnyDoghouse || Dog.CanClaimDoghouseReward;
        bool isVisible = IsDogKnown && hasTask && Farm is not { IsDogEntityTooltipShown: true };
        _dogUnlockTooltip = ShowSign(isVisible, _dogUnlockTooltip);
    }

    /// <summary>Shows the current doghouse. A premium one is unveiled when the player has closed the screens of the purchase.</summary>
    async Task ShowNewDoghouse()
    {
        await UpdateFromProfile();
        if (!Dog.BuiltPremiumDoghouse)
            return;
        await AddConstructView();
        await IAPManager.Instance.WaitForPurchase();
        await HideConstructView();
    }
}
