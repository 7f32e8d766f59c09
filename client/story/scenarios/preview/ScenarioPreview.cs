using Corvane.Network;

namespace Corvane.Story;

/// <summary>Plays a scenario or one of its steps as a test for its authors. Afterwards, the world is as before, and the story hasn't advanced.</summary>
public static class ScenarioPreview
{
    /// <summary>How long the result of a single step stays visible before the test ends, in seconds.</summary>
    const float TimeToLook = 3;

    /// <returns>An error message, or null if all steps succeeded.</returns>
    public static Task<string?> Play(ScenarioData scene) => Play(scene, scene.elements);

    /// <summary>Plays a single step. All characters and objects are first put where the earlier steps would have left them.</summary>
    /// <inheritdoc cref="Play(ScenarioData)"/>
    public static async Task<string?> Play(ScenarioStepData step)
    {
        var scene = (ScenarioData)step.owner!;
        var before = CreateActors(scene, step);
        if (FindView(scene, step) is { } move)
            before.Add(move.CopyAfter());
        var alone = step.CopyAfter([.. before]);
        var connection = Connection.Current!;
        connection.Filter = step is EntityStepData entity ? entity.FilterTestRequest : null;
        using var end = new Finally(() => connection.Filter = null);
        return await Play(scene, [.. before, alone, new WaitStepData { duration = TimeToLook, parents = [alone] }]);
    }

    /// <summary>Returns steps that create the characters and objects which exist before the given step, at their positions at that time.</summary>
    static List<ScenarioStepData> CreateActors(ScenarioData scene, ScenarioStepData step)
    {
        var stage = new Dictionary<string, SpawnObjectStepData>();
        foreach (var earlier in Before(scene, step))
            switch (earlier)
            {
                case SpawnObjectStepData spawn:
                    Put(spawn.ObjectVar, spawn.positions.FirstOrDefault(), leaves: false);
                    break;
                case MoveCharacterStepData walk:
                    Put(walk.character, walk.positions.LastOrDefault(), walk.destroyOnComplete);
                    break;
                case MoveObjectStepData drive:
                    Put(drive.entity, drive.positions.LastOrDefault(), drive.destroyOnComplete);
                    break;
                case ShowSceneMessageStepData { character.useSaved: false } words:
                    Put(words.character, words.position, leaves: false);
                    break;
                case DestroyObjectStepData end:
                    stage.Remove(end.savedObject.name);
                    break;
            }
        return [.. stage.Values];

        void Put(ScenarioVar thing, Vector3 position, bool leaves)
        {
            if (leaves)
                stage.Remove(thing.name);
            else if (stage.TryGetValue(thing.name, out var known))
                known.positions = [position];
            else if (thing.IsSaved)
                stage[thing.name] = thing is CharacterVar person
                    ? new SpawnCharacterStepData { character = person, positions = [position] }
                    : new SpawnPrefabStepData { prefab = (PrefabVar)thing, positions = [position] };
        }
    }

    /// <summary>Returns the last camera move before the step, or otherwise the first one of the scenario. Null if the step itself moves the camera.</summary>
    static ScenarioStepData? FindView(ScenarioData scene, ScenarioStepData step)
    {
        return step is MoveCameraStepData ? null : Before(scene, step).LastOrDefault(IsView) ?? scene.elements.FirstOrDefault(IsView);

        static bool IsView(ScenarioStepData other) => other is MoveCameraStepData { canTest: true };
    }

    /// <summary>Returns the steps that play before the given one. Their order in the record counts, not their ids.</summary>
    static IEnumerable<ScenarioStepData> Before(ScenarioData scene, ScenarioStepData step) => scene.elements.TakeWhile(other => other != step);

    /// <summary>Plays the steps in a copy of the scenario, since the end of the original one could advance the story.</summary>
    static async Task<string?> Play(ScenarioData scene, ScenarioStepData[] steps)
    {
        var copy = new ScenarioData { assetName = scene.assetName, letterbox = scene.letterbox, elements = steps };
        var observer = new FailureObserver(copy);
        var restore = SaveEntityStates(steps);
        try
        {
            await Scenario.Start(copy, observer);
            return observer.Failure;
        }
        catch (Exception failure)
        {
            // The log contains the details.
            return observer.Failure ?? failure.Message;
        }
        finally
        {
            restore();
        }
    }

    /// <summary>Remembers the visibility and the animation of all entities that the steps change.</summary>
    /// <returns>An action that restores them.</returns>
    static Action SaveEntityStates(ScenarioStepData[] steps)
    {
        Action restore = () => { };
        foreach (var entity in steps.OfType<EntityStepData>().Select(ScenarioStep.GetEntity).OfType<World.EntityBehaviour>().Distinct())
        {
            var (isActive, animation) = (entity.Object.Active, entity.Object.GetBelow<IAnimation>(inactive: true));
            string? state = animation?.StateName;
            restore += () =>
            {
                if (entity.IsDestroyed)
                    return;
                entity.Object.Active = isActive;
                entity.ui.SetActive(isActive);
                animation?.Play(state ?? "");
            };
        }
        return restore;
    }

    /// <summary>Remembers the error message of the first step that has failed.</summary>
    sealed class FailureObserver(ScenarioData scene) : IScenarioObserver
    {
        public string? Failure { get; private set; }

        public void OnStartStep(ScenarioStep step) { }

        public void OnCompleteStep(ScenarioStep step) { }

        public void OnScenarioStart() { }

        public void OnScenarioFinish()
        {
            foreach (var step in scene.elements)
                if (Scenario.Get(scene)?.GetStep(step)?.Failure is { } failure)
                    Failure ??= $"Step {step.fileId}: {failure.Message}";
        }
    }
}
