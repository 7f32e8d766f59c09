using Corvane.Gui;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>A building on an expedition's map. The player constructs it, or makes products there.</summary>
/// <remarks>ExpeditionBuildingBehaviour.Tooltips.cs shows the tooltip above the building.</remarks>
public sealed partial class ExpeditionBuildingBehaviour(ExpeditionBuildingData data, SceneId sceneId, bool isLandmark)
    : ExpeditionEntityBehaviour(data, sceneId, isLandmark)
{
    /// <summary>How long the building stays visible when a scenario hides it, in seconds. The scenario's own objects appear in that time.</summary>
    const float EntranceTime = .1f;

    /// <summary>The priority of a click on a building whose task hasn't begun. Obstacles have 0.</summary>
    const int BehindObstacles = -1;

    static readonly Lkey<LString> WaitForTask = new("Expedition.Building.WaitForTask", "Not yet. The logbook has something else first: [0].");

    ENodeNeedResources? _buildNode;
    bool _isGate;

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

    ExpeditionData? Expedition => Scene!.ExpeditionData;

    /// <summary>Whether a node needs the building, but hasn't started yet.</summary>
    bool IsWaitingForTask => NodeEntityState == null && GetNodes().Any(node => Expeditions.InstanceReadonly.GetNodeState(node) == NodeState.NotStarted);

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

    protected override void OnNodeEntityStateChanged() => UpdateTooltips();

    /// <summary>Returns the model of the last view state that applies now. If there is none, the model shows whether the building is built.</summary>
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
