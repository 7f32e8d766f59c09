using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Manages all expeditions: updates them when the profile changes, and starts and ends them automatically.</summary>
public sealed partial class ExpeditionSystem
{
    static readonly PerRun<ExpeditionSystem> Run = new(() => new(), system => system.Clear());

    readonly Dictionary<ExpeditionData, ExpeditionStartup> _expeditions = [];
    readonly List<Action> _undo = [];

    ExpeditionSystem() { }

    public static IEnumerable<ActiveExpedition> ActiveExpeditions => Run.Value._expeditions.Values.Select(startup => startup.Active).OfType<ActiveExpedition>();

    /// <summary>The expedition whose map the player is on, or null elsewhere. Also null during a restart, even while the map is still loaded.</summary>
    public static ActiveExpedition? Here => Profile.current == null ? null : (WorldController.Instance?.CurrentScene as ExpeditionScene)?.ActiveExpedition;

    /// <summary>Starts tracking all expeditions. Called at each start of the game, after the login.</summary>
    public static void Init() => Run.Value.Open();

    public static ActiveExpedition? GetActiveExpedition(ExpeditionData? data) =>
        data is null ? null : Run.Value._expeditions.GetValueOrDefault(data)?.Active;

    /// <summary>Returns the behaviours of all nodes of one type that the player can work on now, in all expeditions.</summary>
    public static IEnumerable<T> GetActiveNodes<T>() where T : NodeBehaviour => ActiveExpeditions.SelectMany(expedition => expedition.GetActiveNodes<T>());

    /// <summary>Returns whether a quest on the current map is ready to start or to be completed.</summary>
    public static bool CanShowAnyQuestAutoScreen([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out ENodeQuestBehaviour? quest)
    {
        quest = TutorialSystem.active ? null : Here?.GetActiveNodes<ENodeQuestBehaviour>().FirstOrDefault(quest => quest.CanShowAutoScreen);
        return quest != null;
    }

    /// <summary>Returns the behaviour of a node, or null if the player can't work on the node now.</summary>
    public static NodeBehaviour? GetNodeBehaviour(ExpeditionNode? node) => GetActiveExpedition(node?.owner)?.GetNodeBehaviour(node!);

    /// <summary>Updates an expedition immediately. Called at the end of its event: the expedition must stop before the event's results are shown.</summary>
    public static void ForceUpdateProgress(ExpeditionData data) => Run.Value._expeditions.GetValueOrDefault(data)?.UpdateProgress();

    void Open()
    {
        Clear();
        foreach (var data in GameData.All<ExpeditionData>().Where(data => data.enabled))
            _expeditions.Add(data, new(data));
        _undo.Add(Expeditions.Follow(UpdateProgress));
        _undo.Add(EventManager.Instance.AddHandler<GameScene.WorldComponentsLoaded>(loaded => OnWorldLoaded(loaded.scene)));
        foreach (var startup in _expeditions.Values)
            startup.Init();
    }

    void Clear()
    {
        _undo.ForEach(undo => undo());
        _undo.Clear();
        foreach (var startup in _expeditions.Values)
            startup.Dispose();
        _expeditions.Clear();
    }

    void UpdateProgress()
    {
        foreach (var startup in _expeditions.Values)
            startup.UpdateProgress();
    }

    void OnWorldLoaded(GameScene scene)
    {
        foreach (var expedition in ActiveExpeditions)
            expedition.SceneLoaded(scene);
        ForgetFinishedQuests();
    }
}
