using Corvane.World;

namespace Corvane.Story;

/// <summary>Plays an animation of an entity or another object.</summary>
public sealed class PlayAnimationStep(PlayAnimationStepData data, Scenario scenario) : ScenarioStep<PlayAnimationStepData>(data, scenario)
{
    /// <summary>Plays the animation now if it must not be left out, but the scenario has ended before this step.</summary>
    public override void OnScenarioFinish()
    {
        if (data.alwaysOnFinish && State == ScenarioStepState.NotStarted && FindObject(data) is { } target)
            Play(target)?.Forget();
    }

    protected override async Task StartInternal()
    {
        var target = FindObject(data) ?? throw new AbortScenarioException("No object to animate");
        var playing = Play(target) ?? throw new AbortScenarioException(data.type == EntityAnimationType.Animator
            ? $"No entity to animate in {target.Name}"
            : $"No animation {data.animName} in entity {target.Name}");
        if (data.waitComplete)
            await playing;
        else
            playing.Forget();
    }

    /// <summary>Starts the animation: through the entity or its view, which may do more than that, or directly on the model.</summary>
    /// <returns>A task that completes when the animation has ended. Can be null if the target can't play it.</returns>
    Task? Play(SceneObject target)
    {
        if (data.type == EntityAnimationType.Animator)
            return target.Get<EntityBehaviour>()?.PlayAnimatorAnimAsync(data.animName) ?? target.Get<EntityView>()?.PlayTrigger(data.animName);
        return target.GetBelow<IAnimation>() is { } model && model.StateNames.Contains(data.animName) ? PlayModel(model) : null;
    }

    async Task PlayModel(IAnimation model) => await model.PlayAsync(data.animName);
}
