using Corvane.Modules;
using Corvane.World;

namespace Corvane.Games;

/// <summary>The journeys that the player is on. It follows the rules, and begins and ends what does so by itself.</summary>
public sealed partial class ExpeditionSystem
{
    static readonly PerRun<ExpeditionSystem> Run = new(() => new(), system => system.Clear());

    readonly Dictionary<ExpeditionData, ExpeditionStartup> _expeditions = [];
    readonly List<Action> _undo = [];

    ExpeditionSystem()
    {
    }

    public static IEnumerable<ActiveExpedition> ActiveExpeditions => Run.Value._expeditions.Values.Select(startup => startup.Active).OfType<ActiveExpedition>();

    /// <summary>The one whose map the player sees. None when the game begins anew there: the player goes before the map.</summary>
    public static ActiveExpedition? Here => Profile.current == null ? null : (WorldController.Instance?.CurrentScene as ExpeditionScene)?.ActiveExpedition;

    /// <summary>After each login: begins anew.</summary>
    public static void Init() => Run.Value.Open();

    /// <summary>None while it doesn't run.</summary>
    public static ActiveExpedition? GetActiveExpedition(ExpeditionData? data) =>
        data is null ? null : Run.Value._expeditions.GetValueOrDefault(data)?.Active;

    /// <summary>What the player can work on now, on all expeditions.</summary>
    public static IEnumerable<T> GetActiveNodes<T>() where T : NodeBehaviour => ActiveExpeditions.SelectMany(expedition => expedition.GetActiveNodes<T>());

    /// <summary>None when the player can't work on it now.</summary>
    public static NodeBehaviour? GetNodeBehaviour(ExpeditionNode? node) => GetActiveExpedition(node?.owner)?.GetNodeBehaviour(node!);

    /// <summary>Looks again whether an expedition is over.</summary>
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
