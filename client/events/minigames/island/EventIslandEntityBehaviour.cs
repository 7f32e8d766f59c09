using Corvane.Gui.Events;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Events;

/// <summary>The island in the bay that shows the current event. Before an announced event starts, the island is covered.</summary>
public sealed class EventIslandEntityBehaviour : CityBuildingBehaviour
{
    /// <summary>The event on the island, from its announcement to its end. Null if there is none.</summary>
    TLEEventPromoBehaviour? _promoBehaviour;

    MiniGameIslandAnnounceTooltip? _islandTooltip;
    Timer? _timer;

    /// <summary>Whether an event is running. False while it is only announced.</summary>
    public bool IsEventActive => _promoBehaviour is { IsOpen: true };

    protected override Vector3 UICenterOffset => ActiveIsland?.UICenterOffset ?? base.UICenterOffset;

    /// <summary>How the running event changes the island. Null if no event is running.</summary>
    IslandData? ActiveIsland => IsEventActive ? _promoBehaviour!.Data.IslandData : null;

    public bool HasEvent(PromoBehaviour promo) => _promoBehaviour == promo;

    public override AssetReferenceGameObject GetView()
    {
        bool isAnnounced = _promoBehaviour != null && !IsEventActive;
        if (isAnnounced)
            return ((EventIslandSlotData)slotData).coveredView;
        return ActiveIsland is { View: var view } && !view.IsNull() ? view : slotData.mainView;
    }

    protected override AssetReferenceScriptableObject GetAreaData() => ActiveIsland is { Area: var area } && !area.IsNull() ? area : base.GetAreaData();

    protected override EntityView CreateView(SceneObject model) =>
        GetView().guid == EventIslandPlaneEntityView.Island ? new EventIslandPlaneEntityView(model) : base.CreateView(model);

    protected override void OnSpawnInteractable()
    {
        // The base method isn't called, because the island has no construction, orders or quests.
        OwnWhileSpawned(Promotions.Follow(CheckEventStatus));
        OwnWhileSpawned(EventManager.Instance.AddHandler<PromoBehaviour.Changed>(_ => CheckEventStatus()));
        OwnWhileSpawned(() => _timer?.Stop());
    }

    /// <summary>Finds the event for the island, and shows it. Called again whenever promotions change, and when the event starts or ends.</summary>
    void CheckEventStatus()
    {
        _promoBehaviour = PromoSystem.ActiveGameEvents.OfType<TLEEventPromoBehaviour>().FirstOrDefault(promo => promo.Progress is { EndTime.Passed: false });
        var progress = _promoBehaviour?.Progress;
        var nextChange = progress is { StartTime.Passed: false } ? progress.StartTime : progress?.EndTime;
        Timer.SetTimeout(ref _timer, CheckEventStatus, nextChange);
        UpdateTooltips();
        if (!IsCurrentView(GetView().guid))
            ShowNewView().Forget();
    }

    async Task ShowNewView()
    {
        await UpdateFromProfile();
        View.Alive()?.FadeIn();
    }

    public override void UpdateTooltips() => ShowEventTooltip(isClicked: false);

    /// <summary>Shows a tooltip about the event, or closes it if there is no event.</summary>
    /// <param name="isClicked">Whether the player has clicked the island. The tooltip then describes an announced event, instead of only its start.</param>
    void ShowEventTooltip(bool isClicked)
    {
        // The event may have just ended, because all timers call back a second late.
        if (_promoBehaviour is not { Progress: { EndTime.Passed: false } progress } promo)
        {
            _islandTooltip.Alive()?.Close();
            return;
        }
        _islandTooltip = _islandTooltip.Alive() ?? AddTooltip(new MiniGameIslandAnnounceTooltip());
        if (activeTooltip != _islandTooltip)
            SetActiveTooltip(_islandTooltip);
        _islandTooltip.Show(this, promo.Data, progress.StartTime, isAnnounceInfo: isClicked).Forget();
    }

    protected override Task OnTapBuilt()
    {
        ShowEventTooltip(isClicked: true);
        if (_promoBehaviour is { Progress: not null, IsAnnounceTime: false } started)
            Open(started);
        return Task.CompletedTask;
    }

    static void Open(TLEEventPromoBehaviour promo)
    {
        bool startsTutorial = !promo.FinishedIntroTutorial && promo.TryStartIntroTutorial();
        if (!startsTutorial)
            promo.ShowMainScreen(promo.CreateScreenData(autoShow: false)).Forget();
    }
}
