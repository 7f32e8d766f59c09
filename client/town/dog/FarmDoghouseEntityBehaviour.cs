using Corvane.Farm;
using Corvane.Gui.Story;
using Corvane.Gui.Town;
using Corvane.Modules;
using Corvane.Gui.Shell;
using Corvane.Services;

namespace Corvane.Town;

/// <summary>The doghouse. It comes with the dog: a tap on its place takes the next step towards both, and later gives what the dog has found.</summary>
public sealed class FarmDoghouseEntityBehaviour : CityBuildingBehaviour
{
    FarmDogUnlockTooltip? _dogUnlockTooltip;
    ContructFinishView? _finishView;
    FarmDogState _lastDogState;
    bool _showDogEntityTooltip = true;

    /// <summary>Who taps it doesn't mean the farm's house behind it.</summary>
    public override int tapPriority => (Farm?.FarmMainHouseEntity?.tapPriority ?? 0) + 1;

    public override bool CanShowTooltip => false;

    protected override bool CanPlayAnimOnTap => _showDogEntityTooltip || !Dog.UnlockedDog || Farm is { CanClaimDailyReward: true };

    protected override Vector3 UICenterOffset => Dog.BuiltAnyDoghouse ? base.UICenterOffset : new(0, -.5f, 0);

    GameSceneFarmDog? Farm => GameSceneFarmDog.Get(Scene);

    static FarmDog Dog => FarmDog.InstanceReadonly;

    /// <summary>Before the quest nobody knows of a dog, unless its house was bought.</summary>
    static bool IsDogKnown => Dog.UnlockedDog || FarmDogData.Instance.dogRequiredQuest is not { } quest || Quests.InstanceReadonly.IsCompleted(quest);

    /// <summary>Nothing stands there before the dog has its house, unless the player once built it without a dog.</summary>
    public override AssetReferenceGameObject? GetView() => Dog.BuiltAnyDoghouse || profileSlot.level > 0 ? base.GetView() : null;

    public override void OnTapStarted()
    {
        _showDogEntityTooltip = !upgradeInProgress && Farm is { CanShowDogEntityTooltip: true };
        base.OnTapStarted();
    }

    /// <summary>Shows how far the dog and its house are.</summary>
    public void UpdateDogState()
    {
        bool isAwaited = !Dog.UnlockedDog && IsDogKnown || activeTooltip is EntityActiveQuestTooltip;
        Farm?.FarmMainHouseEntity?.EnableUnlockingDogAnimState(isAwaited);
        UpdateSigns();
        _dogUnlockTooltip?.UpdateView();
    }

    /// <summary>Puts a building site around it, for the scene in which it is finished.</summary>
    public async Task AddConstructView()
    {
        if (_finishView.Alive() != null || View.Alive() is not { } view || GlobalContent.instance?.buildingsContruct.doghouseConstruct is not { } construct)
            return;
        var finishView = _finishView = new() { hideSound = ContructFinishView.HideSound.PremiumDoghouse };
        if (await construct.InstantiateAsync(view.Object) is not { } site)
            return;
        site.Add(finishView);
        if (_finishView != finishView)
            site.Destroy();
    }

    /// <summary>Ends when the site is gone.</summary>
    public async Task HideConstructView()
    {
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
        if (!Dog.BuiltPremiumDoghouse || Dog.CanClaimDoghouseReward)
            OwnWhileSpawned(FarmDog.Follow(OnFarmDogChanged));
    }

    protected override void OnShowQuestTooltip()
    {
        base.OnShowQuestTooltip();
        Farm?.FarmMainHouseEntity?.EnableUnlockingDogAnimState(true);
    }

    protected override async Task OnTapBuilt()
    {
        if (!Dog.endTime.IsNull)
            await (Farm?.TryFinishDogState() ?? Task.CompletedTask);
        else if (Dog.CanClaimDoghouseReward)
        {
            var response = await new FarmDog.TryClaimDefaultDoghouseReward();
            DropSystem.Drop(response.rewards ?? [], Object.WorldPosition);
        }
        else if (!Dog.UnlockedDog && profileSlot.level > 0)
            await ShowName();
        else if (Farm is { } farm)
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

    /// <summary>What the dog itself has to say comes first.</summary>
    protected override void UpdateSigns() =>
        _dogUnlockTooltip = ShowSign(IsDogKnown && (!Dog.BuiltAnyDoghouse || Dog.CanClaimDoghouseReward) && Farm is not { IsDogEntityTooltipShown: true }, _dogUnlockTooltip);

    /// <summary>One that was bought is unveiled when the player has seen the rest of what they bought.</summary>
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
