using Corvane.Gui.Events;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Events;

/// <summary>The island in the bay that shows the current event. Before an announced event starts, the island is covered.</summary>
public sealed class EventIslandEntityBehaviour : CityBuildingBehaviour
{
    /// <summary>The event on the island, from its announcement to its end. Null if there is none.</summary>
    TLEEventPromoBehaviour? _promoBehaviour;

    /// <summary>The tooltip about the event. Created for the first event, and then used for all others, too.</summary>
    MiniGameIslandAnnounceTooltip? _islandTooltip;

    Timer? _timer;

    /// <summary>Whether an event is running. False while it is only announced.</summary>
    public bool IsEventActive => _promoBehaviour is { IsOpen: true };

    protected override Vector3 UICenterOffset => ActiveIsland?.UICenterOffset ?? base.UICenterOffset;

    /// <summary>How the running event changes the island. Null if no event is running.</summary>
    IslandData? ActiveIsland => IsEventActive ? _promoBehaviour!.Data.IslandData : null;

    public bool HasEvent(PromoBehaviour promo) => _promoBehaviour == promo;

    public override AssetReferenceGameObject GetView() => _promoBehaviour switch
    {
        null => slotData.mainView,
        { IsOpen: false } => ((EventIslandSlotData)slotData).coveredView,
        { Data.IslandData.View: var view } => view.IsNull() ? slotData.mainView : view
    };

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

    /// <summary>Finds the event to show, and updates the island again when that event starts or ends.</summary>
    void CheckEventStatus()
    {
        _promoBehaviour = PromoSystem.ActiveGameEvents.OfType<TLEEventPromoBehaviour>().FirstOrDefault(promo => promo.Progress is { EndTime.Passed: false });
        _timer?.Stop();
        if (_promoBehaviour?.Progress is { } progress)
            _timer = Timer.SetTimeout(CheckEventStatus, progress.StartTime.Passed ? progress.EndTime : progress.StartTime);
        UpdateTooltips();
        if (!IsCurrentView(GetView().guid))
            ShowNewView().Forget();
    }

    async Task ShowNewView()
    {
        await UpdateFromProfile();
        View.Alive()?.FadeIn();
    }

    public override void UpdateTooltips() => UpdateTooltip(isClicked: false);

    /// <summary>Shows a tooltip while there is an event.</summary>
    /// <param name="isClicked">Whether the player has clicked the island. The tooltip then describes an announced event, instead of only its start.</param>
    void UpdateTooltip(bool isClicked)
    {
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

    /// <summary>Describes an announced event in a tooltip. Opens a running event's main screen, or starts its tutorial if the player hasn't seen it.</summary>
    protected override Task OnTapBuilt()
    {
        UpdateTooltip(isClicked: true);
        if (_promoBehaviour is not { Progress: not null, IsAnnounceTime: false } game)
            return Task.CompletedTask;
        bool startsTutorial = !game.FinishedIntroTutorial && game.TryStartIntroTutorial();
        if (!startsTutorial)
            game.ShowMainScreen(game.CreateScreenData(autoShow: false)).Forget();
        return Task.CompletedTask;
    }
}
