using Corvane.Gui.Events;
using Corvane.Modules;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Events;

/// <summary>The island in the bay, where events of games are played. What comes next lies below a cloth until it begins.</summary>
public sealed class EventIslandEntityBehaviour : CityBuildingBehaviour
{
    PromoBehaviour? _promoBehaviour;
    MiniGameIslandAnnounceTooltip? _islandTooltip;
    Timer? _timer;

    /// <summary>The player has asked what is coming.</summary>
    bool _showAnnounceInfo;

    /// <summary>The event has begun, and isn't over.</summary>
    public bool IsEventActive => _promoBehaviour is { IsOpen: true };

    protected override Vector3 UICenterOffset => IsEventActive ? IslandData!.UICenterOffset : base.UICenterOffset;

    ITimedPromoProgress? Progress => _promoBehaviour?.Progress as ITimedPromoProgress;

    IslandData? IslandData => (_promoBehaviour?.Data as IIslandEventData)?.IslandData;

    public bool HasEvent(PromoBehaviour promo) => _promoBehaviour == promo;

    public override AssetReferenceGameObject? GetView() =>
        _promoBehaviour == null ? slotData.mainView
        : !IsEventActive ? ((EventIslandSlotData)slotData).coveredView
        : IslandData!.View.IsNull() ? slotData.mainView
        : IslandData.View;

    /// <summary>Tells what is coming, or that it has begun.</summary>
    public override void UpdateTooltips()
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
        _islandTooltip!.Show(this, data, progress.StartTime, _showAnnounceInfo).Forget();
        _showAnnounceInfo = false;
    }

    protected override AssetReferenceScriptableObject GetAreaData() => IsEventActive && !IslandData!.Area.IsNull() ? IslandData.Area : base.GetAreaData();

    protected override EntityView CreateView(SceneObject model) =>
        GetView()?.guid == EventIslandPlaneEntityView.Island ? new EventIslandPlaneEntityView(model) : base.CreateView(model);

    protected override void OnSpawnInteractable()
    {
        OwnWhileSpawned(Promotions.Follow(CheckEventStatus));
        OwnWhileSpawned(EventManager.Instance.AddHandler<PromoBehaviour.Changed>(_ => CheckEventStatus()));
        OwnWhileSpawned(() => _timer?.Stop());
    }

    /// <summary>Leads to the event. Whoever doesn't know it yet is introduced first.</summary>
    protected override Task OnTapBuilt()
    {
        if (_promoBehaviour == null)
            return Task.CompletedTask;
        _showAnnounceInfo = true;
        UpdateTooltips();
        if (_promoBehaviour is TLEEventPromoBehaviour { Progress: not null, IsAnnounceTime: false } game && (game.FinishedIntroTutorial || !game.TryStartIntroTutorial()))
            game.ShowMainScreen(game.CreateScreenData(autoShow: false)).Forget();
        return Task.CompletedTask;
    }

    /// <summary>Of several events the first one has the island.</summary>
    void CheckEventStatus()
    {
        _promoBehaviour = PromoSystem.ActiveGameEvents.FirstOrDefault(promo => promo is { Data: IIslandEventData, Progress: ITimedPromoProgress { HasTimeout: true, EndTime.Passed: false } });
        _timer?.Stop();
        if (Progress is { } progress)
            _timer = Timer.SetTimeout(CheckEventStatus, progress.StartTime.Passed ? progress.EndTime : progress.StartTime);
        UpdateTooltips();
        if (GetView() is { } view && !IsCurrentView(view.guid))
            Uncover().Forget();
    }

    /// <summary>What comes now appears before the player's eyes.</summary>
    async Task Uncover()
    {
        await UpdateFromProfile();
        View.Alive()?.FadeIn();
    }
}
