using Corvane.Services;
using Corvane.World;

namespace Corvane.Games;

/// <summary>An expedition that is running, with a behaviour for each node that the player can work on.</summary>
/// <remarks>A node can start when its parents are completed. Quests also have subtasks, which usually start together with them.</remarks>
public sealed class ActiveExpedition(ExpeditionData data, ExpeditionEventPromoBehaviour? eventBehaviour) : IDisposable
{
    readonly OrderedDictionary<FileId, NodeBehaviour> _activeNodes = new();

    /// <summary>The nodes that have started, or may start as soon as their parents are completed, such as most subtasks of a started quest.</summary>
    readonly HashSet<FileId> _flaggedStarted = [];

    public ExpeditionData Data => data;

    public ExpeditionEventPromoBehaviour? Event => eventBehaviour;

    public ExpeditionProgress? Progress { get; private set; }

    /// <summary>Whether the player is on the map of this expedition.</summary>
    public bool IsHere => ExpeditionSystem.Here == this;

    public IEnumerable<NodeBehaviour> AllActiveNodes => _activeNodes.Values;

    /// <summary>Starts, updates and stops nodes. Called after each change of the expeditions in the profile.</summary>
    public void UpdateProgress(ExpeditionProgress progress)
    {
        Progress = progress;
        // All nodes are flagged first, because a subtask can be listed before its quest.
        foreach (var node in data.elements)
            if (progress.NodeHasProgress(node) || node.autoStart && progress.AllParentsCompleted(node))
                FlagStartNode(node, progress);
        foreach (var node in data.elements)
            UpdateNode(node, progress);
    }

    /// <summary>Returns the behaviour of a node, or null if the player can't work on the node now.</summary>
    public NodeBehaviour? GetNodeBehaviour(ExpeditionNode node) => _activeNodes.TryGetValue(node.fileId, out var behaviour) ? behaviour : null;

    /// <summary>Returns the behaviours of all active nodes of one type. The result is a copy, so the caller may complete nodes while iterating.</summary>
    public IEnumerable<T> GetActiveNodes<T>() where T : NodeBehaviour => _activeNodes.Values.OfType<T>().ToArray();

    /// <summary>Called for every scene, including the town. Each node looks for its own objects in the scene.</summary>
    public void SceneLoaded(GameScene scene)
    {
        foreach (var node in GetActiveNodes<NodeBehaviour>())
            node.SceneLoaded(scene);
    }

    /// <summary>Opens the map of the expedition.</summary>
    public async Task LoadCurrentLocation()
    {
        if (data.AllSceneNodes.FirstOrDefault(node => node.CanAccessScene()) is not { } access || WorldController.Instance is not { } world)
            return;
        var start = Timestamp.Now;
        string? details = eventBehaviour?.Progress?.AnalyticsGuidJson;
        AnalyticsEvent.ExpeditionMapLoading(isLoaded: false, Duration.Zero, details).ClientTrack();
        await world.ChangeScene(access);
        AnalyticsEvent.ExpeditionMapLoading(isLoaded: true, Timestamp.Now - start, details).ClientTrack();
    }

    /// <summary>Ends the expedition on this device. Its nodes and the avatar's work stop, and no more requests are sent.</summary>
    public void Dispose()
    {
        // IsHere is already false, because ExpeditionSystem has removed this expedition. After a logout, the map can't look up its expedition.
        if (Profile.current != null && WorldController.Instance?.CurrentScene is ExpeditionScene scene && data.Equals(scene.ExpeditionData))
            ExpeditionSceneDemolitionQueue.Get(scene)?.ClearQueue();
        foreach (var node in GetActiveNodes<NodeBehaviour>())
            node.Stop();
        _activeNodes.Clear();
        _flaggedStarted.Clear();
    }

    void UpdateNode(ExpeditionNode node, ExpeditionProgress progress)
    {
        if (progress.IsNodeCompleted(node))
        {
            GetNodeBehaviour(node)?.Stop();
            _activeNodes.Remove(node.fileId);
        }
        else if (_flaggedStarted.Contains(node.fileId) && progress.IsNodeUnlocked(node, out var record))
        {
            var behaviour = GetNodeBehaviour(node) ?? AddNodeBehaviour(node, progress);
            behaviour.UpdateProgress(record);
        }
    }

    NodeBehaviour AddNodeBehaviour(ExpeditionNode node, ExpeditionProgress progress)
    {
        // While the node's parents weren't completed, its own subtasks weren't flagged. A subtask that the data lists before this node has already been skipped
        // in this update, so it starts only at the next one.
        FlagStartNode(node, progress);
        var behaviour = CreateNodeBehaviour(node);
        _activeNodes.Add(node.fileId, behaviour);
        if (WorldController.Instance?.CurrentScene is { } scene)
            behaviour.SceneLoaded(scene);
        return behaviour;
    }

    /// <summary>Allows a node and its subtasks to start. Skips subtasks with <c>autoStart</c>, because they don't wait for the node.</summary>
    void FlagStartNode(ExpeditionNode node, ExpeditionProgress progress)
    {
        _flaggedStarted.Add(node.fileId);
        foreach (var part in node.GetSubtasks().Where(part => !part.autoStart))
        {
            bool isNew = _flaggedStarted.Add(part.fileId);
            if (isNew && progress.AllParentsCompleted(part))
                FlagStartNode(part, progress);
        }
    }

    NodeBehaviour CreateNodeBehaviour(ExpeditionNode node) => node switch
    {
        ENodeUncoverObject search => new ENodeUncoverObjectBehaviour(search, this),
        ENodeNeedResources work => new ENodeNeedResourcesBehaviour(work, this),
        ENodeClearObstacle clearing => new ENodeClearObstacleBehaviour(clearing, this),
        ENodeCondition condition => new ENodeWaitForConditionBehaviour(condition, this),
        ENodeQuest quest => new ENodeQuestBehaviour(quest, this),
        ENodeSceneAccess => new EmptyNodeBehaviour(node, this),
        _ => CreateUnknownBehaviour(node),
    };

    EmptyNodeBehaviour CreateUnknownBehaviour(ExpeditionNode node)
    {
        Log.Warning($"Client behaviour for expedition node {node.GetType().Name} is not implemented");
        return new(node, this);
    }
}
