using Corvane.Gui;
using Corvane.Modules;

namespace Corvane.Games;

/// <summary>Something that the player builds on the way, or where they make things.</summary>
public sealed class ExpeditionBuildingBehaviour(ExpeditionBuildingData data, SceneId sceneId, bool isLandmark) : ExpeditionEntityBehaviour(data, sceneId, isLandmark)
{
    static readonly Lkey WaitForTask = new("Expedition.Building.WaitForTask", "Дождитесь получения задания");

    ENodeNeedResources? _buildNode;
    bool _isGate;

    public new ExpeditionBuildingData Data => data;

    /// <summary>It stands there as it shall be.</summary>
    public bool IsBuilt => _buildNode != null && Expeditions.InstanceReadonly.IsNodeCompleted(_buildNode);

    protected override bool HasInteractionTooltip => true;

    ExpeditionData? Expedition => ((ExpeditionScene)Scene!).ExpeditionData;

    /// <summary>A task will need it, but not yet.</summary>
    bool IsWaitingForTask => NodeEntityState == null && GetNodes().Any(node => Expeditions.InstanceReadonly.GetNodeState(node) == NodeState.NotStarted);

    /// <summary>Shows how long the work takes, and what it costs to finish it now.</summary>
    public void ShowSpeedupTooltip(Timestamp finishTime, Duration duration) { }

    protected override async Task OnSpawn()
    {
        _buildNode = GetNodes().FirstOrDefault(node => node.logic == NeedResourcesLogic.Build);
        await base.OnSpawn();
        OwnWhileSpawned(Expeditions.Follow(OnExpeditionsChanged));
    }

    protected override void OnDespawn()
    {
        if (!IsDestroyed)
            RemoveCustomFlags(ExpeditionSceneGrid.Flags.Gate);
        base.OnDespawn();
    }

    protected override Task ShowView() => ReplaceView((IsBuilt && data.states is [.., var built] ? built : data.view).guid);

    protected override Task OnTap() => IsWaitingForTask ? MessageBoxPopup.ShowMessage(WaitForTask) : base.OnTap();

    IEnumerable<ENodeNeedResources> GetNodes() => Expedition?.Nodes.OfType<ENodeNeedResources>().Where(node => node.sceneRef.id == SceneId) ?? [];

    void OnExpeditionsChanged()
    {
        if (View.Alive() != null)
            ShowView().Forget();
        TryMarkAsGate();
    }

    /// <summary>A finished bridge opens the land behind it.</summary>
    void TryMarkAsGate()
    {
        if (_isGate || !data.passableOnBuilt || !IsBuilt)
            return;
        _isGate = true;
        AddCustomFlags(ExpeditionSceneGrid.Flags.Gate);
        ExpeditionSceneClouds.Get(Scene)?.CalculateClouds();
    }
}
