using Corvane.Gui;
using Corvane.Gui.World;
using Corvane.Modules;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>A building on an expedition's map. The player constructs it, or makes products there.</summary>
public sealed class ExpeditionBuildingBehaviour(ExpeditionBuildingData data, SceneId sceneId, bool isLandmark)
    : ExpeditionEntityBehaviour(data, sceneId, isLandmark)
{
    /// <summary>How long the building stays visible when a scenario hides it, in seconds. The scenario's own objects appear in that time.</summary>
    const float EntranceTime = .1f;

    /// <summary>The priority of a click on a building whose task hasn't begun. Obstacles have 0.</summary>
    const int BehindObstacles = -1;

    static readonly Lkey<LString> WaitForTask = new("Expedition.Building.WaitForTask", "Not yet. The logbook has something else first: [0].");

    ENodeNeedResources? _buildNode;
    bool _isGate;

    /// <summary>The tooltip that shows the needed resources, the remaining time or the finished products. Null if there is nothing to show.</summary>
    EntityTooltip? _activeTooltip;

    Timer? _updateTooltipTimer;

    public new ExpeditionBuildingData Data => data;

    public bool IsBuilt => _buildNode != null && Expeditions.InstanceReadonly.IsNodeCompleted(_buildNode);

    /// <summary>Buildings that no node needs ignore clicks. Until the building's node has started, obstacles at the clicked point have priority.</summary>
    public override int tapPriority
    {
        get
        {
            int priority = base.tapPriority;
            if (NodeEntityState != null || priority == IDefaultTapHandler.Untappable)
                return priority;
            return IsWaitingForTask ? BehindObstacles : IDefaultTapHandler.Untappable;
        }
    }

    protected override bool HasInteractionTooltip => true;

    ExpeditionData? Expedition => ((ExpeditionScene)Scene!).ExpeditionData;

    /// <summary>Whether a node needs the building, but hasn't started yet.</summary>
    bool IsWaitingForTask => NodeEntityState == null && GetNodes().Any(node => Expeditions.InstanceReadonly.GetNodeState(node) == NodeState.NotStarted);

    /// <summary>Shows a tooltip with the remaining time of the current work and the price for finishing it immediately.</summary>
    public void ShowSpeedupTooltip(Timestamp finishTime, Duration duration)
    {
        if (NodeEntityState is not ENodeNeedResourcesEntityState state)
            return;
        CloseActiveTooltip();
        var tooltip = SpeedupTooltip.Show(this, 0, "hammer", Data.caption,
            () => finishTime.Passed ? null : (finishTime, duration),
            new NodeSpeedup(this, state, finishTime));
        _activeTooltip = tooltip;
        // Shows the building's usual tooltip again.
        tooltip.OnClosed += () =>
        {
            if (_activeTooltip != tooltip)
                return;
            _activeTooltip = null;
            UpdateTooltips();
        };
    }

    public override void Discover()
    {
        base.Discover();
        UpdateTooltips();
    }

    protected override async Task OnSpawn()
    {
        _buildNode = GetNodes().FirstOrDefault(node => node.logic == NeedResourcesLogic.Build);
        await base.OnSpawn();
        OwnWhileSpawned(Expeditions.Follow(OnExpeditionsChanged));
        OwnWhileSpawned(Inventory.Follow(UpdateTooltips));
        OwnWhileSpawned(() => _updateTooltipTimer?.Stop());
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
        var quests = GetNodes().SelectMany(GetQuestsBefore).Distinct();
        return MessageBoxPopup.ShowMessage(WaitForTask[(LString)string.Join(", ", quests.Select(quest => quest.caption))]);
    }

    protected override Task ShowInteractionTooltip()
    {
        UpdateTooltips();
        return Task.CompletedTask;
    }

    protected override void OnNodeEntityStateChanged() => UpdateTooltips();

    /// <summary>Returns the model for the current state of the expedition. Without a view state that applies now, it shows whether the building is built.</summary>
    AssetReferenceGameObject GetLook()
    {
        if (Array.FindLast(data.viewStates, AppliesNow) is { } state)
            return data.GetAllViews().ElementAt(state.stateIndex);
        return IsBuilt && data.states is [.., var built] ? built : data.view;

        static bool AppliesNow(ExpeditionViewState state) =>
            (Expeditions.InstanceReadonly.GetNodeState(state.expeditionNode) & state.nodeStateMask) != 0;
    }

    IEnumerable<ENodeNeedResources> GetNodes() => Expedition?.Nodes.OfType<ENodeNeedResources>().Where(node => node.sceneRef.id == SceneId) ?? [];

    /// <summary>Returns the quests that the player must complete before a node can start. Instead of a locked quest, returns those that unlock it.</summary>
    static IEnumerable<ENodeQuest> GetQuestsBefore(ExpeditionNode node) => node.parents.OfType<ExpeditionNode>()
        .Where(parent => !Expeditions.InstanceReadonly.IsNodeCompleted(parent))
        .Select(parent => parent as ENodeQuest ?? parent.ParentQuest)
        .OfType<ENodeQuest>()
        .SelectMany(quest => Expeditions.InstanceReadonly.IsNodeUnlocked(quest, out _) ? [quest] : GetQuestsBefore(quest));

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
        // The scenario needs a moment to show its own objects in place of the building.
        if (scenario.IsActive)
            await EntranceTime;
        if (!IsDestroyed)
            Object.Active = !scenario.IsActive && IsSeen;
    }

    /// <summary>Shows the tooltip that suits the current work: finished products, the time left, or the missing resources.</summary>
    /// <remarks>A building under clouds has none, and neither has a workshop without finished products: its own screen shows its work.</remarks>
    void UpdateTooltips()
    {
        _updateTooltipTimer?.Stop();
        if (!Spawned || !IsDiscovered || NodeProgress is not ENodeNeedResourcesBehaviour work)
        {
            CloseActiveTooltip();
            return;
        }
        var next = work.NextFinish;
        int ready = work.GetReadySlotsCount();
        if (!next.IsNull)
            _updateTooltipTimer = Timer.SetTimeout(UpdateTooltips, next);
        if (ready > 0)
            ShowTooltip<ExpeditionFactoryEntityTooltip>().SetData(work.GetRewardsStack(), ready);
        else if (work.Node.logic == NeedResourcesLogic.Craft)
            CloseActiveTooltip();
        else if (!next.IsNull)
            ShowTooltip<ExpeditionBuildTooltip>().SetData(next, work.CurrentStep.duration);
        else
            ShowTooltip<ExpeditionBuildTooltip>().SetData(work.CurrentStep.resources);
    }

    T ShowTooltip<T>() where T : EntityTooltip, new()
    {
        if (_activeTooltip.Alive() is T { Shown: true } shown)
            return shown;
        CloseActiveTooltip();
        var tooltip = ui.AddUI(new T(), 0);
        tooltip.Show(this).Forget();
        _activeTooltip = tooltip;
        return tooltip;
    }

    void CloseActiveTooltip()
    {
        var closed = _activeTooltip;
        _activeTooltip = null;
        closed.Alive()?.Close();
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

    /// <summary>Allows the speed-up tooltip to finish the building's current work.</summary>
    sealed class NodeSpeedup(ExpeditionBuildingBehaviour building, ENodeNeedResourcesEntityState state, Timestamp finishTime) : ISpeedable
    {
        public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(finishTime, SpeedupType.Expedition);

        public async Task<bool> DoSpeedup()
        {
            await state.Speedup(building);
            // If the player has paid, the node has gone on to its next step, which ends at another time.
            return (state.Node as ENodeNeedResourcesBehaviour)?.Progress?.finishTime != finishTime;
        }
    }
}
