using Corvane.Gui.Events;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Events;

/// <summary>The island in the bay that shows the current event. Before an announced event starts, the island is covered.</summary>
public sealed class EventIslandEntityBehaviour : CityBuildingBehaviour
{
    /// <summary>The event that is announced or running, or null.</summary>
    TLEEventPromoBehaviour? _promoBehaviour;

    MiniGameIslandAnnounceTooltip? _islandTooltip;
    Timer? _timer;

    public bool IsEventActive => _promoBehaviour is { IsOpen: true };

    protected override Vector3 UICenterOffset => ActiveIsland?.UICenterOffset ?? base.UICenterOffset;

    /// <summary>How the running event changes the island. Null if no event is running.</summary>
    IslandData? ActiveIsland => IsEventActive ? _promoBehaviour!.Data.IslandData : null;

    public bool HasEvent(PromoBehaviour promo) => _promoBehaviour == promo;

    public override AssetReferenceGameObject? GetView()
    {
        bool isAnnounced = _promoBehaviour != null && !IsEventActive;
        if (isAnnounced)
            return ((EventIslandSlotData)slotData).coveredView;
        return ActiveIsland is { View: var view } && !view.IsNull() ? view : slotData.mainView;
    }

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
        if (_promoBehaviour is not { Progress: not null, IsAnnounceTime: false } game)
            return Task.CompletedTask;
        bool startsTutorial = !game.FinishedIntroTutorial && game.TryStartIntroTutorial();
        if (!startsTutorial)
            game.ShowMainScreen(game.CreateScreenData(autoShow: false)).Forget();
        return Task.CompletedTask;
    }

    /// <summary>Finds the event to show, and updates the island again when that event starts or ends.</summary>
    void CheckEventStatus()
    {
        _promoBehaviour = PromoSystem.ActiveGameEvents.OfType<TLEEventPromoBehaviour>().FirstOrDefault(promo => promo.Progress is { EndTime.Passed: false });
        _timer?.Stop();
        if (_promoBehaviour?.Progress is { } progress)
            _timer = Timer.SetTimeout(CheckEventStatus, progress.StartTime.Passed ? progress.EndTime : progress.StartTime);
        UpdateTooltips();
        if (GetView() is { } view && !IsCurrentView(view.guid))
            ReplaceView().Forget();
    }

    /// <param name="isAnnounceInfo">Whether the tooltip describes the event, because the player has clicked the island.</param>
    void UpdateTooltip(bool isAnnounceInfo)
    {
        if (_promoBehaviour is not { Progress: { EndTime.Passed: false } progress } promo)
        {
            _islandTooltip.Alive()?.Close();
            return;
        }
        _islandTooltip = _islandTooltip.Alive() ?? AddTooltip(new MiniGameIslandAnnounceTooltip());
        if (activeTooltip != _islandTooltip)
            SetActiveTooltip(_islandTooltip);
        _islandTooltip.Show(this, promo.Data, progress.StartTime, isAnnounceInfo).Forget();
    }

    async Task ReplaceView()
    {
        await UpdateFromProfile();
        View.Alive()?.FadeIn();
    }
}
