using Corvane.Town;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Creates a character or an object, at a random one of the given positions.</summary>
public sealed class SpawnObjectStep(SpawnObjectStepData data, Scenario scenario) : ScenarioStep<SpawnObjectStepData>(data, scenario)
{
    protected override async Task StartInternal()
    {
        var thing = await Scenario.GetObject(data.ObjectVar) ?? throw new AbortScenarioException($"No object {data.ObjectVar.name}");
        // Don't use the profile's random numbers, since the position has no effect on the profile.
        thing.WorldPosition = ToWorld(data.positions[Random.Shared.Next(data.positions.Length)]);
        Turn(thing, data.rotation);
    }
}

/// <summary>Removes a character or an object that the scenario has created.</summary>
public sealed class DestroyObjectStep(DestroyObjectStepData data, Scenario scenario) : ScenarioStep<DestroyObjectStepData>(data, scenario)
{
    protected override Task StartInternal()
    {
        if (Scenario.GetObject(data.savedObject) == null)
            throw new AbortScenarioException($"No object {data.savedObject.name}");
        Scenario.DestroyObject(data.savedObject);
        return Task.CompletedTask;
    }
}

/// <summary>The base class for steps about an existing object: an entity of the world, or an object that the scenario has created.</summary>
public abstract class EntityStep<T>(T data, Scenario scenario) : ScenarioStep<T>(data, scenario) where T : EntityStepData
{
    protected SceneObject? FindTarget() =>
        data.entityType == PlayAnimationStepData.EntityType.Saved ? Scenario.GetObject(data.savedObject) : GetEntity(data)?.Object;
}

/// <summary>Plays an animation of an entity or another object.</summary>
public sealed class PlayAnimationStep(PlayAnimationStepData data, Scenario scenario) : EntityStep<PlayAnimationStepData>(data, scenario)
{
    public override void OnScenarioFinish()
    {
        if (data.alwaysOnFinish && State == ScenarioStepState.NotStarted && FindTarget() is { } target)
            Play(target)?.Forget();
    }

    protected override async Task StartInternal()
    {
        var target = FindTarget() ?? throw new AbortScenarioException("No object to animate");
        var playing = Play(target) ?? throw new AbortScenarioException(data.type == EntityAnimationType.Animator
            ? $"No entity to animate in {target.Name}"
            : $"No animation {data.animName} in entity {target.Name}");
        if (data.waitComplete)
            await playing;
        else
            playing.Forget();
    }

    /// <summary>Plays the step's animation with the methods of the entity, or of its view or model.</summary>
    /// <returns>A task that completes when the animation has ended. Null if the object has no such animation.</returns>
    Task? Play(SceneObject target)
    {
        if (data.type == EntityAnimationType.Animator)
            return target.Get<EntityBehaviour>()?.PlayAnimatorAnimAsync(data.animName) ?? target.Get<EntityView>()?.PlayTrigger(data.animName);
        return target.GetBelow<IAnimation>() is { } model && model.StateNames.Contains(data.animName) ? PlayModel(model) : null;
    }

    async Task PlayModel(IAnimation model) => await model.PlayAsync(data.animName);
}

/// <summary>Shows or hides an entity or another object. The change isn't undone after the scenario.</summary>
public sealed class SetEntityActiveStep(SetEntityActiveStepData data, Scenario scenario) : EntityStep<SetEntityActiveStepData>(data, scenario)
{
    protected override Task StartInternal()
    {
        var target = FindTarget() ?? throw new AbortScenarioException("No object to activate");
        target.Active = data.active;
        // Also hide the signs and tooltips above the entity.
        target.Get<EntityBehaviour>()?.ui.SetActive(data.active);
        return Task.CompletedTask;
    }
}

/// <summary>Starts or stops the rain from a cloud. The rain always stops at the end of the scenario.</summary>
public sealed class RainStep(RainStepData data, Scenario scenario) : ScenarioStep<RainStepData>(data, scenario)
{
    public override void OnScenarioFinish() => Scenario.GetObject<RainEffect>(data.savedObject)?.Active = false;

    protected override Task StartInternal()
    {
        var target = Scenario.GetObject(data.savedObject) ?? throw new AbortScenarioException("No object to animate");
        target.Get<RainEffect>()?.Active = data.playRain;
        return Task.CompletedTask;
    }
}

/// <summary>Plays a sound once. The sound stops if the object is destroyed.</summary>
public sealed class PlaySoundOnceStep(PlaySoundOnceStepData data, Scenario scenario) : ScenarioStep<PlaySoundOnceStepData>(data, scenario)
{
    protected override Task StartInternal()
    {
        if (data.sound.asset.IsNull())
            throw new AbortScenarioException("No sound to play");
        data.sound.PlayEntityInDefault(Scenario.GetObject(data.savedObject) ?? throw new AbortScenarioException("No object to play sound on"));
        return Task.CompletedTask;
    }
}

/// <summary>Turns the highlight of a district's buildings on or off. It is turned off when the scenario ends.</summary>
public sealed class HighlightDistrictStep(HighlightDistrictStepData data, Scenario scenario) : ScenarioStep<HighlightDistrictStepData>(data, scenario)
{
    CityBuildingBehaviour[] _buildings = [];

    public override void OnScenarioFinish() => SetHighlight(false);

    protected override Task StartInternal()
    {
        _buildings = [.. (GameScenePlayerCity.Get()?.GetBuildings(data.districtId) ?? []).Where(building =>
            data.living && building.slotData.IsLivingHouse || data.infrastructure && building.slotData.IsInfrastructure)];
        SetHighlight(data.highlight);
        return Task.CompletedTask;
    }

    void SetHighlight(bool shown)
    {
        foreach (var building in _buildings)
            building.Alive()?.Highlight(shown);
    }
}

/// <summary>Removes the construction site around the doghouse. It is shown from the start of the scenario until this step.</summary>
public sealed class HideDoghouseConstructStep(HideDoghouseConstructStepData data, Scenario scenario)
    : ScenarioStep<HideDoghouseConstructStepData>(data, scenario)
{
    readonly FarmDoghouseEntityBehaviour? _doghouse = GameScenePlayerCity.Get()?.GetSlot<FarmDoghouseEntityBehaviour>();

    public override void OnScenarioStart() => _doghouse?.AddConstructView().Forget();

    public override void OnScenarioFinish() => _doghouse.Alive()?.HideConstructView().Forget();

    protected override Task StartInternal() => _doghouse?.HideConstructView() ?? Task.CompletedTask;
}
