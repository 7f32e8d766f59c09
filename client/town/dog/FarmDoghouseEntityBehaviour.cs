using Corvane.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Gui.Town;
using Corvane.Services;

namespace Corvane.Town;

/// <summary>The doghouse or, before it is built, the lot at which the player waits for the dog and its house.</summary>
/// <remarks>
/// The dog comes some time after a quest, and its house some time after the dog. <see cref="FarmDog.endTime"/> is the end of the current wait, or null.
/// The player can buy a premium doghouse at any time. It is ready immediately, and the dog comes with it.
/// </remarks>
public sealed class FarmDoghouseEntityBehaviour : CityBuildingBehaviour
{
    readonly NewestLoad _siteLoad = new();

    /// <summary>The construction site that hides the doghouse until a scenario or a purchase unveils it. Null without one, and while it is loading.</summary>
    ContructFinishView? _site;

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

    static FarmDog Dog => FarmDog.InstanceReadonly;

    /// <summary>Whether the lot has a doghouse. Old profiles can have one although the dog hasn't arrived.</summary>
    bool HasHouse => profileSlot.level > 0;

    /// <summary>Whether the player knows about the dog: it has arrived, or the quest that announces it is completed.</summary>
    static bool IsDogKnown => Dog.UnlockedDog || FarmDogData.Instance.dogRequiredQuest is not { } quest || Quests.InstanceReadonly.IsCompleted(quest);

    protected override async Task OnSpawn()
    {
        _shownState = Dog.state;
        // Without a model, nothing else positions the tooltips.
        ui.CenterOffset = UICenterOffset;
        await base.OnSpawn();
        // Once the dog has a premium doghouse and the reward is collected, nothing changes any more.
        if (!Dog.BuiltPremiumDoghouse || Dog.CanClaimDoghouseReward)
            OwnWhileSpawned(FarmDog.Follow(OnFarmDogChanged));
    }

    void OnFarmDogChanged()
    {
        UpdateDogState();
        if (_shownState == Dog.state)
            return;
        _shownState = Dog.state;
        ShowNewDoghouse().Forget();
    }

    public override void OnTapStarted()
    {
        _mayOpenDogTooltip = !upgradeInProgress && Farm is { CanShowDogEntityTooltip: true };
        base.OnTapStarted();
    }

    /// <summary>Does the next step: ends the wait for the dog or its house, collects the house's reward, or collects the dog's daily reward.</summary>
    protected override async Task OnTapBuilt()
    {
        if (Farm is not { } farm)
            return;
        bool isWaiting = !Dog.endTime.IsNull;
        if (isWaiting)
            // Only shows the remaining time if the wait isn't over.
            await farm.TryFinishDogState();
        else if (Dog.CanClaimDoghouseReward)
        {
            var response = await new FarmDog.TryClaimDefaultDoghouseReward();
            DropSystem.Drop(response.rewards ?? [], Object.WorldPosition);
        }
        else if (Dog.UnlockedDog)
            await farm.TryClaimDailyReward(_mayOpenDogTooltip);
        else if (HasHouse)
            await ShowName();
    }

    // The sign above the doghouse, and the dog's eyes in a window of the farmhouse, which announce the dog.

    public void UpdateDogState()
    {
        ShowEyes(!Dog.UnlockedDog && IsDogKnown || activeTooltip is EntityActiveQuestTooltip);
        UpdateSigns();
        // A sign that was already there may need another icon.
        _dogUnlockTooltip?.UpdateView();
    }

    /// <summary>Shows the sign until the player has the doghouse and its reward. While the dog has a tooltip, the sign is hidden.</summary>
    protected override void UpdateSigns()
    {
        bool hasTask = !Dog.BuiltAnyDoghouse || Dog.CanClaimDoghouseReward;
        bool isVisible = IsDogKnown && hasTask && Farm is not { IsDogEntityTooltipShown: true };
        ShowSign(ref _dogUnlockTooltip, isVisible);
    }

    /// <summary>Shows the dog's eyes as soon as the player can start its quest.</summary>
    protected override void OnShowQuestTooltip() => ShowEyes(true);

    void ShowEyes(bool isVisible) => Farm?.FarmMainHouseEntity?.EnableUnlockingDogAnimState(isVisible);

    // The model, and the construction site around it.

    /// <summary>Returns the model, or null before the doghouse is built.</summary>
    public override AssetReferenceGameObject? GetView() => Dog.BuiltAnyDoghouse || HasHouse ? base.GetView() : null;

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

    /// <summary>Adds a construction site around the doghouse. <see cref="HideConstructView"/> removes it with an animation.</summary>
    public async Task AddConstructView()
    {
        if (_site.Alive() != null || View.Alive() is not { } doghouse || GlobalContent.instance?.buildingsContruct.doghouseConstruct is not { } model)
            return;
        await _siteLoad.Show(this, model.InstantiateAsync(doghouse.Object), discard: site => site?.Destroy(),
            show: site => _site = site?.Add(new ContructFinishView { hideSound = ContructFinishView.HideSound.PremiumDoghouse }));
    }

    /// <summary>Removes the construction site, also if it is still loading. Completes when it is gone.</summary>
    public async Task HideConstructView()
    {
        _siteLoad.Cancel();
        var site = Utils.Take(ref _site).Alive();
        if (site is not { Object.IsLive: true })
            return;
        await site.Hide();
        site.DestroyObject();
    }
}
