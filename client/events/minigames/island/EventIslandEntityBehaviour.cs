using Corvane.Gui.Events;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Events;

/// <summary>The island in the bay that shows the current event. Before an announced event starts, the island is covered.</summary>
public sealed class EventIslandEntityBehaviour : CityBuildingBehaviour
{
    PromoBehaviour? _promoBehaviour;
    MiniGameIslandAnnounceTooltip? _islandTooltip;
    Timer? _timer;

    public bool IsEventActive => _promoBehaviour is { IsOpen: true };

    protected override Vector3 UICenterOffset => ActiveIsland?.UICenterOffset ?? base.UICenterOffset;

    ITimedPromoProgress? Progress => _promoBehaviour?.Progress as ITimedPromoProgress;

    /// <summary>How the running event changes the island. Null if no event is running.</summary>
    IslandData? ActiveIsland => IsEventActive ? (_promoBehaviour!.Data as IIslandEventData)?.IslandData : null;

    public bool HasEvent(PromoBehaviour promo) => _promoBehaviour == promo;

    public override AssetReferenceGameObject? GetView() =>
        _promoBehaviour != null && !IsEventActive ? ((EventIslandSlotData)slotData).coveredView
        : ActiveIsland is { View: var view } && !view.IsNull() ? view
        : slotData.mainView;

    public override void UpdateTooltips() => UpdateTooltip(isAnnounceInfo: false);

    protected override AssetReferenceScriptableObject GetAreaData() => ActiveIsland is { Area: var area } && !area.IsNull() ? area : base.GetAreaData();

    protected override EntityView CreateView(SceneObject model) =>
        GetView()?.guid == EventIslandPlaneEntityView.Island ? new EventIslandPlaneEntityView(model) : base.CreateView(model);

    protected override void OnSpawnInteractable()
    {
        OwnWhileSpawned(Promotions.Follow(CheckEventStatus));
        OwnWhileSpawned(EventManager.Instance.AddHandler<PromoBehaviour.Changed>(_ => CheckEventStatus()));
        OwnWhileSpawned(() => _timer?.Stop());
    }

    /// <summary>Describes an announced event in a tooltip. Opens a running event's main screen, or starts its tutorial if the player hasn't seen it.</summary>
    protected override Task OnTapBuilt()
    {
        UpdateTooltip(isAnnounceInfo: true);
        if (_promoBehaviour is not TLEEventPromoBehaviour { Progress: not null, IsAnnounceTime: false } game)
            return Task.CompletedTask;
        bool isIntroduced = !game.FinishedIntroTutorial && game.TryStartIntroTutorial();
        if (!isIntroduced)
            game.ShowMainScreen(game.CreateScreenData(autoShow: false)).Forget();
        return Task.CompletedTask;
    }

    void CheckEventStatus()
    {
        _promoBehaviour = PromoSystem.ActiveGameEvents.FirstOrDefault(promo =>
            promo is { Data: IIslandEventData, Progress: ITimedPromoProgress { HasTimeout: true, EndTime.Passed: false } });
        _timer?.Stop();
        if (Progress is { } progress)
            _timer = Timer.SetTimeout(CheckEventStatus, progress.StartTime.Passed ? progress.EndTime : progress.StartTime);
        UpdateTooltips();
        if (GetView() is { } view && !IsCurrentView(view.guid))
            ReplaceView().Forget();
    }

    /// <param name="isAnnounceInfo">Whether the tooltip describes the event, because the player has clicked the island.</param>
    void UpdateTooltip(bool isAnnounceInfo)
    {
        if (_promoBehaviour?.Data is not EventData data || Progress is not { EndTime.Passed: false } progress)
        {
            _islandTooltip.Alive()?.Close();
            return;
        }
        if (_islandTooltip.Alive() == null)
            _islandTooltip = AddTooltip(new MiniGameIslandAnnounceTooltip());
        if (activeTooltip != _islandTooltip)
            SetActiveTooltip(_islandTooltip!);
        _islandTooltip!.Show(this, data, progress.StartTime, isAnnounceInfo).Forget();
    }

    async Task ReplaceView()
    {
        await UpdateFromProfile();
        View.Alive()?.FadeIn();
    }
}
