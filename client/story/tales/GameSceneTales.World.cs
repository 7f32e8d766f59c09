using Corvane.Farm;
using Corvane.Services;
using Corvane.World;

namespace Corvane.Story;

// Shows the objects and animations that tales add to the world, and plays their scenarios.
public sealed partial class GameSceneTales
{
    readonly Dictionary<TaleEntityData, TaleEntityBehaviour> _entityByData = [];

    /// <summary>The occasions on which a tale plays a scenario. Analytics depend on the names.</summary>
    public enum ScenarioType
    {
        Default = 0,
        Start = 1,

        /// <summary>Played when the player wants to see the <see cref="Default"/> scenario again before answering its question.</summary>
        Replay = 2,

        ChoiceYes = 3,
        ChoiceCancel = 4,
        Final = 5,
        StartTale = 6,
    }

    /// <summary>The objects that tales have added to the world. Some stay after the end of their tale.</summary>
    public IEnumerable<TaleEntityBehaviour> Entities => _entityByData.Keys.Select(GetEntity).OfType<TaleEntityBehaviour>();

    public TaleEntityBehaviour? GetEntity(TaleEntityData data) => _entityByData.GetValueOrDefault(data).Alive();

    public IEnumerable<TaleEntityBehaviour> GetEntities(TaleData tale) => tale.Entities.Select(GetEntity).OfType<TaleEntityBehaviour>();

    protected override Task OnLoadScene() => Task.WhenAll(TaleData.AllEnabled.Select(SpawnEntitiesAsync));

    static bool ShouldExist(TaleEntityData thing) => !ShouldBeRemoved(thing) && thing.spawnType switch
    {
        TaleEntityData.SpawnType.TaleActive => Module.GetState(thing.owner) != TaleState.NotStarted,
        TaleEntityData.SpawnType.ActionActive => Module.GetState(thing.spawnAction!) != TaleState.NotStarted,
        TaleEntityData.SpawnType.ActionComplete => Module.IsComplete(thing.spawnAction!),
        _ => true,
    };

    static bool ShouldBeRemoved(TaleEntityData thing) => thing.destroyType switch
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

    /// <summary>Returns the animations of a tale in the order of their triggers: first the start of the tale, then its actions, then its end.</summary>
    static IEnumerable<TaleAnimateData> InOrder(TaleData tale)
    {
        var actions = tale.TraverseNodes<TaleActionData>().ToList();
        return tale.Animators
            .OrderBy(animation => animation.triggerType switch
            {
                TaleAnimateData.TriggerType.TaleActive => 0,
                TaleAnimateData.TriggerType.TaleComplete => 2,
                _ => 1
            })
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

    Task SpawnEntitiesAsync(TaleData tale) => Task.WhenAll(tale.Entities.Where(ShouldExist).Select(SpawnEntity));

    /// <summary>Adds an object to the world. If its model can't be loaded, logs the exception and leaves the object out.</summary>
    async Task SpawnEntity(TaleEntityData data)
    {
        if (GetEntity(data) != null)
            return;
        var entity = _entityByData[data] = Object.AddChild(new TaleEntityBehaviour(data));
        if (!await Guard.RunAsync(() => entity.Spawn(Scene)))
            entity.DestroyObject();
    }

    void DestroyEntities(TaleData tale)
    {
        foreach (var entity in GetEntities(tale).Where(entity => ShouldBeRemoved(entity.Data)).ToArray())
            entity.DestroyObject();
    }

    /// <summary>Plays the animations that the tales have triggered until now. For each object, only the latest one counts.</summary>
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

    static async Task StartScenario(ScenarioData? scenario, ScenarioType type, TaleData tale, TaleActionData? action = null)
    {
        if (scenario is null)
            return;
        AnalyticsEvent.TaleStartCutscene(tale, type, action).ClientTrack();
        await Scenario.Start(scenario, new TalesScenarioObserver(tale, type, action));
    }
}
