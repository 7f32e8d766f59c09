using Corvane.Gui;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>A building on an expedition's map. The player constructs it, or makes products there, for goals of the expedition, called nodes.</summary>
public sealed class ExpeditionBuildingBehaviour(ExpeditionBuildingData data, SceneId sceneId, bool isLandmark)
    : ExpeditionEntityBehaviour(data, sceneId, isLandmark)
{
    /// <summary>The priority of a click on a building whose task hasn't begun. Obstacles have 0.</summary>
    const int BehindObstacles = -1;

    static readonly Lkey<LString> WaitForTask = new("Expedition.Building.WaitForTask", "Not yet. The logbook has something else first: [0].");

    /// <summary>All nodes for which the player works at this building, including later and completed ones. Empty before the building is spawned.</summary>
    ENodeNeedResources[] _nodes = [];

    /// <summary>Whether <see cref="TryMarkAsGate"/> has let the avatar pass through the building.</summary>
    bool _isGate;

    public new ExpeditionBuildingData Data => data;

    /// <summary>Whether the player has constructed the building. Always false for buildings that needn't be constructed.</summary>
    public bool IsBuilt => Array.Find(_nodes, node => node.logic == NeedResourcesLogic.Build) is { } buildNode
        && Expeditions.InstanceReadonly.IsNodeCompleted(buildNode);

    /// <summary>Buildings that no node needs ignore clicks. Until the building's node has started, obstacles at the clicked point have priority.</summary>
    public override int tapPriority =>
        NodeEntityState != null ? base.tapPriority
        : base.tapPriority != IDefaultTapHandler.Untappable && IsWaitingForTask ? BehindObstacles
        : IDefaultTapHandler.Untappable;

    protected override bool HasInteractionTooltip => true;

    BuildingWorkTooltip WorkTooltip => field ??= new(this);

    /// <summary>Whether a node needs the building, but hasn't started yet.</summary>
    bool IsWaitingForTask =>
        NodeEntityState == null && Array.Exists(_nodes, node => Expeditions.InstanceReadonly.GetNodeState(node) == NodeState.NotStarted);

    public override void Discover()
    {
        base.Discover();
        UpdateTooltips();
    }

    /// <summary>Shows the remaining time of the current work, and the price for finishing it immediately.</summary>
    public void ShowSpeedupTooltip(Timestamp finishTime, Duration duration)
    {
        if (NodeEntityState is ENodeNeedResourcesEntityState state)
            WorkTooltip.ShowSpeedup(state, finishTime, duration);
    }

    protected override async Task OnSpawn()
    {
        _nodes = [.. Scene!.ExpeditionData?.Nodes.OfType<ENodeNeedResources>().Where(node => node.sceneRef.id == SceneId) ?? []];
        await base.OnSpawn();
        OwnWhileSpawned(Expeditions.Follow(OnExpeditionsChanged));
        OwnWhileSpawned(Inventory.Follow(UpdateTooltips));
        OwnWhileSpawned(WorkTooltip.StopTimer);
        OwnWhileSpawned(EventManager.Instance.AddHandler<Scenario.Changed>(change => OnScenarioChanged(change.scenario).Forget()));
    }

    protected override void OnDespawn()
    {
        if (!IsDestroyed)
            RemoveCustomFlags(ExpeditionSceneGrid.Flags.Gate);
        base.OnDespawn();
    }

    protected override Task ShowView() => ReplaceView(GetLook().guid);

    /// <summary>Does what the building's node decides. If that node hasn't started yet, a message names the quests that come first.</summary>
    protected override Task OnTap()
    {
        if (!IsWaitingForTask)
            return base.OnTap();
        var quests = _nodes.SelectMany(Expeditions.InstanceReadonly.GetQuestsBefore).Distinct();
        return MessageBoxPopup.ShowMessage(WaitForTask[(LString)string.Join(", ", quests.Select(quest => quest.caption))]);
    }

    protected override Task ShowInteractionTooltip()
    {
        UpdateTooltips();
        return Task.CompletedTask;
    }

    protected override void OnNodeEntityStateChanged() => UpdateTooltips();

    void UpdateTooltips() => WorkTooltip.Update();

    /// <summary>Returns the model of the last view state that applies now. If there is none, the model shows whether the building is built.</summary>
    AssetReferenceGameObject GetLook()
    {
        if (Array.FindLast(data.viewStates, AppliesNow) is { } state)
            return data.GetAllViews().ElementAt(state.stateIndex);
        return IsBuilt && data.states is [.., var built] ? built : data.view;

        static bool AppliesNow(ExpeditionViewState state) =>
            (Expeditions.InstanceReadonly.GetNodeState(state.expeditionNode) & state.nodeStateMask) != 0;
    }

    /// <summary>Updates the building after any progress on the expedition. Its model can depend on every node, not only on those of the building.</summary>
    void OnExpeditionsChanged()
    {
        if (View.Alive() != null)
            ShowView().Forget();
        TryMarkAsGate();
        UpdateTooltips();
    }

    async Task OnScenarioChanged(Scenario scenario)
    {
        if (!data.hideOnScenario.Contains(scenario.Data))
            return;
        // The scenario shows a model of its own in the same place. Both overlap for a moment, so that the place is never empty.
        if (scenario.IsActive)
            await .1f;
        if (!IsDestroyed)
            Object.Active = !scenario.IsActive && HasVisibleModel;
    }

    /// <summary>If the building is a finished crossing, such as a bridge or stairs, lets the avatar pass and reveals the land behind it.</summary>
    void TryMarkAsGate()
    {
        if (_isGate || !data.passableOnBuilt || !IsBuilt)
            return;
        _isGate = true;
        AddCustomFlags(ExpeditionSceneGrid.Flags.Gate);
        ExpeditionSceneClouds.Get(Scene)?.CalculateClouds();
    }
}
