using Corvane.Farm;
using Corvane.Services;
using Corvane.World;

namespace Corvane.Story;

// What stands and moves in the world for the sake of a tale, and the scenes that are played.
public sealed partial class GameSceneTales
{
    readonly Dictionary<TaleEntityData, TaleEntityBehaviour> _entityByData = [];

    /// <summary>What a scene belongs to. The names go into the statistics.</summary>
    public enum ScenarioType
    {
        /// <summary>An action is done.</summary>
        Default = 0,

        /// <summary>The player has taken an action on.</summary>
        Start = 1,

        /// <summary>The player wants to see it again before they decide.</summary>
        Replay = 2,

        ChoiceYes = 3,
        ChoiceCancel = 4,

        /// <summary>The tale is over.</summary>
        Final = 5,

        StartTale = 6,
    }

    /// <summary>All that tales have brought, also those that are over.</summary>
    public IEnumerable<TaleEntityBehaviour> Entities => _entityByData.Keys.Select(GetEntity).OfType<TaleEntityBehaviour>();

    /// <summary>Null while it doesn't stand there.</summary>
    public TaleEntityBehaviour? GetEntity(TaleEntityData data) => _entityByData.GetValueOrDefault(data).Alive();

    /// <summary>Those that stand there.</summary>
    public IEnumerable<TaleEntityBehaviour> GetEntities(TaleData tale) => tale.Entities.Select(GetEntity).OfType<TaleEntityBehaviour>();

    protected override Task OnLoadScene() => Task.WhenAll(TaleData.AllEnabled.Select(SpawnEntitiesAsync));

    static bool IsToBeSeen(TaleEntityData thing) => !HasHadItsTime(thing) && thing.spawnType switch
    {
        TaleEntityData.SpawnType.TaleActive => Module.GetState(thing.owner) != TaleState.NotStarted,
        TaleEntityData.SpawnType.ActionActive => Module.GetState(thing.spawnAction!) != TaleState.NotStarted,
        TaleEntityData.SpawnType.ActionComplete => Module.IsComplete(thing.spawnAction!),
        _ => true,
    };

    static bool HasHadItsTime(TaleEntityData thing) => thing.destroyType switch
    {
        TaleEntityData.DestroyType.ActionComplete => Module.IsComplete(thing.destroyAction!),
        TaleEntityData.DestroyType.TaleComplete => Module.IsComplete(thing.owner),
        _ => false,
    };

    static bool IsReached(TaleAnimateData animation) => animation.triggerType switch
    {
        TaleAnimateData.TriggerType.TaleActive => Module.GetState(animation.owner) != TaleState.NotStarted,
        TaleAnimateData.TriggerType.TaleComplete => Module.IsComplete(animation.owner),
        TaleAnimateData.TriggerType.ActionActive => Module.GetState(animation.triggerAction!) != TaleState.NotStarted,
        _ => Module.IsComplete(animation.triggerAction!),
    };

    /// <summary>As the tale brings them: first those of its beginning, then those of its actions, at last those of its end.</summary>
    static IEnumerable<TaleAnimateData> InOrder(TaleData tale)
    {
        var actions = tale.TraverseNodes<TaleActionData>().ToList();
        return tale.Animators
            .OrderBy(animation => animation.triggerType switch { TaleAnimateData.TriggerType.TaleActive => 0, TaleAnimateData.TriggerType.TaleComplete => 2, _ => 1 })
            .ThenBy(animation => actions.IndexOf(animation.triggerAction!))
            .ThenBy(animation => animation.triggerType);
    }

    static void PlayAnimation(EntityBehaviour entity, TaleAnimateData animation)
    {
        if (animation.type == EntityAnimationType.Animator)
            entity.PlayAnimatorAnim(animation.animName);
        else
            entity.Object.PlayAnim(animation.animName);
    }

    async Task SpawnEntities(TaleData tale)
    {
        await SpawnEntitiesAsync(tale);
        if (!IsGone)
            PlayAnimations(tale);
    }

    Task SpawnEntitiesAsync(TaleData tale) => Task.WhenAll(tale.Entities.Where(IsToBeSeen).Select(SpawnEntity));

    /// <summary>What can't be loaded is missed in the picture, and nothing else.</summary>
    async Task SpawnEntity(TaleEntityData data)
    {
        if (GetEntity(data) != null)
            return;
        var entity = _entityByData[data] = Object.AddChild(new TaleEntityBehaviour(data));
        try
        {
            await entity.Spawn(Scene);
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            entity.DestroyObject();
        }
    }

    void DestroyEntities(TaleData tale)
    {
        foreach (var entity in GetEntities(tale).Where(entity => HasHadItsTime(entity.Data)).ToArray())
            entity.DestroyObject();
    }

    /// <summary>Everything moves as the tales want it by now. What came last counts.</summary>
    void PlayAnimations(params ReadOnlySpan<TaleData> tales)
    {
        var latest = new Dictionary<EntityBehaviour, TaleAnimateData>();
        foreach (var tale in tales)
            foreach (var animation in InOrder(tale).Where(IsReached))
                if (GetTarget(animation) is { } entity)
                    latest[entity] = animation;
        foreach (var (entity, animation) in latest)
            PlayAnimation(entity, animation);
    }

    EntityBehaviour? GetTarget(TaleAnimateData animation) =>
        animation.entityType == TaleAnimateData.EntityType.CitySlot ? animation.citySlot.As<EntityBehaviour>() : GetEntity(animation.taleEntity!);

    /// <summary>Plays one scene of a tale. None is over at once.</summary>
    static async Task StartScenario(ScenarioData? scenario, ScenarioType type, TaleData tale, TaleActionData? action = null)
    {
        if (scenario is null)
            return;
        AnalyticsEvent.TaleStartCutscene(tale, type, action).ClientTrack();
        await Scenario.Start(scenario, new TalesScenarioObserver(tale, type, action));
    }
}
