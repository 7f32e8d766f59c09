using Corvane.Farm;
using Corvane.Services;
using Corvane.World;

namespace Corvane.Story;

// What tales play in the world: scenarios, and animations of single buildings and objects.
public sealed partial class GameSceneTales
{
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

    static Task StartScenario(ScenarioData? scenario, ScenarioType type, TaleActionData action) => StartScenario(scenario, type, action.owner, action);

    static async Task StartScenario(ScenarioData? scenario, ScenarioType type, TaleData tale, TaleActionData? action = null)
    {
        if (scenario is null)
            return;
        AnalyticsEvent.TaleStartCutscene(tale, type, action).ClientTrack();
        await Scenario.Start(scenario, new TalesScenarioObserver(tale, type, action));
    }

    /// <summary>Plays the animations that the tales have triggered until now. For each object, only the latest one counts.</summary>
    void PlayAnimations(params ReadOnlySpan<TaleData> tales)
    {
        var latest = new Dictionary<EntityBehaviour, TaleAnimateData>();
        foreach (var tale in tales)
            foreach (var animation in TaleAnimateData.InOrder(tale).Where(animation => animation.IsTriggered))
                if (GetTarget(animation) is { } entity)
                    latest[entity] = animation;
        foreach (var (entity, animation) in latest)
            PlayAnimation(entity, animation);
    }

    EntityBehaviour? GetTarget(TaleAnimateData animation) =>
        animation.entityType == TaleAnimateData.EntityType.CitySlot ? animation.citySlot.As<EntityBehaviour>() : GetEntity(animation.taleEntity!);

    static void PlayAnimation(EntityBehaviour entity, TaleAnimateData animation)
    {
        if (animation.type == EntityAnimationType.Animator)
            entity.PlayAnimatorAnim(animation.animName);
        else
            entity.Object.PlayAnim(animation.animName);
    }
}
