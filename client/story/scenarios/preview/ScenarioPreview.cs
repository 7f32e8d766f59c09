using Corvane.Network;

namespace Corvane.Story;

/// <summary>Plays a scenario or one of its steps as a test for its authors. Afterwards, the world is as before, and the story hasn't advanced.</summary>
/// <remarks>Each scenario removes its characters and moves the camera back, but doesn't undo its changes to buildings. That is done here.</remarks>
public static class ScenarioPreview
{
    /// <summary>How long the result of a single step stays visible before the test ends, in seconds.</summary>
    const float TimeToLook = 3;

    /// <returns>An error message, or null if all steps succeeded.</returns>
    public static Task<string?> Play(ScenarioData scenario) => PlayCopy(scenario, scenario.elements);

    /// <summary>Plays a single step. All characters and objects are first put where the earlier steps would have left them.</summary>
    /// <inheritdoc cref="Play(ScenarioData)"/>
    public static async Task<string?> Play(ScenarioStepData step)
    {
        var scenario = (ScenarioData)step.owner!;
        var preparation = CreateActors(scenario, step);
        if (FindCameraMove(scenario, step) is { } move)
            preparation.Add(move.CopyAfter());
        var tested = step.CopyAfter([.. preparation]);
        var pause = new WaitStepData { duration = TimeToLook, parents = [tested] };
        // Meanwhile, requests that would remove the step's entity from the world are refused.
        var connection = Connection.Current!;
        connection.Filter = step is EntityStepData entity ? entity.FilterTestRequest : null;
        using var end = new Finally(() => connection.Filter = null);
        return await PlayCopy(scenario, [.. preparation, tested, pause]);
    }

    /// <summary>Returns steps that create the characters and objects which exist before the given step, at their positions at that time.</summary>
    static List<ScenarioStepData> CreateActors(ScenarioData scenario, ScenarioStepData step)
    {
        var actors = new Dictionary<string, SpawnObjectStepData>();
        foreach (var earlier in Before(scenario, step))
            switch (earlier)
            {
                case SpawnObjectStepData spawn:
                    Put(spawn.ObjectVar, spawn.positions.FirstOrDefault());
                    break;
                case MoveCharacterStepData walk:
                    Put(walk.character, walk.positions.LastOrDefault(), walk.destroyOnComplete);
                    break;
                case MoveObjectStepData drive:
                    Put(drive.entity, drive.positions.LastOrDefault(), drive.destroyOnComplete);
                    break;
                case ShowSceneMessageStepData { character.useSaved: false } words:
                    Put(words.character, words.position);
                    break;
                case DestroyObjectStepData end:
                    actors.Remove(end.savedObject.name);
                    break;
            }
        return [.. actors.Values];

        void Put(ScenarioVar actor, Vector3 position, bool disappears = false)
        {
            if (disappears)
                actors.Remove(actor.name);
            else if (actors.TryGetValue(actor.name, out var known))
                known.positions = [position];
            else if (actor.IsSaved)
                actors[actor.name] = actor is CharacterVar person
                    ? new SpawnCharacterStepData { character = person, positions = [position] }
                    : new SpawnPrefabStepData { prefab = (PrefabVar)actor, positions = [position] };
        }
    }

    /// <summary>Returns the last camera move before the step, or otherwise the first one of the scenario. Null if the step itself moves the camera.</summary>
    static ScenarioStepData? FindCameraMove(ScenarioData scenario, ScenarioStepData step)
    {
        return step is MoveCameraStepData ? null : Before(scenario, step).LastOrDefault(IsMove) ?? scenario.elements.FirstOrDefault(IsMove);

        static bool IsMove(ScenarioStepData other) => other is MoveCameraStepData { canTest: true };
    }

    /// <summary>Returns the steps that play before the given one. Their order in the record counts, not their ids.</summary>
    static IEnumerable<ScenarioStepData> Before(ScenarioData scenario, ScenarioStepData step) => scenario.elements.TakeWhile(other => other != step);

    /// <summary>Plays the steps in a copy of the scenario, since the end of the original one could advance the story.</summary>
    static async Task<string?> PlayCopy(ScenarioData scenario, ScenarioStepData[] steps)
    {
        var copy = new ScenarioData { assetName = scenario.assetName, letterbox = scenario.letterbox, elements = steps };
        var observer = new FailureObserver(copy);
        var restoreEntities = SaveEntityStates(steps);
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
            restoreEntities();
        }
    }

    /// <summary>Remembers the visibility and the animation of all entities that the steps change. Returns an action that restores them.</summary>
    static Action SaveEntityStates(ScenarioStepData[] steps)
    {
        Action restore = () => { };
        foreach (var entity in steps.OfType<EntityStepData>().Select(ScenarioStep.GetEntity).OfType<World.EntityBehaviour>().Distinct())
        {
            bool isActive = entity.Object.Active;
            var animation = entity.Object.GetBelow<IAnimation>(inactive: true);
            string state = animation?.StateName ?? "";
            restore += () =>
            {
                if (entity.IsDestroyed)
                    return;
                entity.Object.Active = isActive;
                entity.ui.SetActive(isActive);
                animation?.Play(state);
            };
        }
        return restore;
    }

    /// <summary>Remembers the error message of the first step that has failed.</summary>
    sealed class FailureObserver(ScenarioData scenario) : IScenarioObserver
    {
        public string? Failure { get; private set; }

        /// <summary>Called while the steps of the scenario can still be found.</summary>
        public void OnScenarioFinish()
        {
            foreach (var step in scenario.elements)
                if (Scenario.Get(scenario)?.GetStep(step)?.Failure is { } failure)
                    Failure ??= $"Step {step.fileId}: {failure.Message}";
        }
    }
}
