using Corvane.Network;

namespace Corvane.Story;

/// <summary>Plays a scene, or one step of it, for those who write it. Whatever happens on the stage, nothing of it stays.</summary>
public static class Rehearsal
{
    /// <summary>Seconds for which one can look at what a single step has done.</summary>
    const float TimeToLook = 3;

    /// <returns>The step that failed, and why. Null when all went well.</returns>
    public static Task<string?> Play(ScenarioData scene) => Play(scene, scene.elements);

    /// <summary>Plays the step without those before it, but everybody stands where they would by then.</summary>
    /// <inheritdoc cref="Play(ScenarioData)"/>
    public static async Task<string?> Play(ScenarioStepData step)
    {
        var scene = (ScenarioData)step.owner!;
        var before = SetStage(scene, step);
        if (FindView(scene, step) is { } move)
            before.Add(move.CopyAfter());
        var alone = step.CopyAfter([.. before]);
        var connection = Connection.Current!;
        connection.Filter = step is EntityStepData entity ? entity.FilterTestRequest : null;
        try
        {
            return await Play(scene, [.. before, alone, new WaitStepData { duration = TimeToLook, parents = [alone] }]);
        }
        finally
        {
            connection.Filter = null;
        }
    }

    /// <summary>Steps that bring in at once whom and what the scene has brought in until then.</summary>
    static List<ScenarioStepData> SetStage(ScenarioData scene, ScenarioStepData step)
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

        void Put(ScenarioVar thing, Vector3 place, bool leaves)
        {
            if (leaves)
                stage.Remove(thing.name);
            else if (stage.TryGetValue(thing.name, out var known))
                known.positions = [place];
            else if (thing.IsSaved)
                stage[thing.name] = thing is CharacterVar person
                    ? new SpawnCharacterStepData { character = person, positions = [place] }
                    : new SpawnPrefabStepData { prefab = (PrefabVar)thing, positions = [place] };
        }
    }

    /// <summary>The last move of the camera before the step, or else the first one after it.</summary>
    static ScenarioStepData? FindView(ScenarioData scene, ScenarioStepData step)
    {
        return step is MoveCameraStepData ? null : Before(scene, step).LastOrDefault(IsView) ?? scene.elements.FirstOrDefault(IsView);

        static bool IsView(ScenarioStepData other) => other is MoveCameraStepData { canTest: true };
    }

    /// <summary>They stand in the order in which they play. Their numbers only name them.</summary>
    static IEnumerable<ScenarioStepData> Before(ScenarioData scene, ScenarioStepData step) => scene.elements.TakeWhile(other => other != step);

    /// <summary>Plays a copy: the story doesn't go on because somebody has tried its scene.</summary>
    static async Task<string?> Play(ScenarioData scene, ScenarioStepData[] steps)
    {
        var copy = new ScenarioData { assetName = scene.assetName, letterbox = scene.letterbox, elements = steps };
        var critic = new Critic(copy);
        var restore = RememberTown(steps);
        try
        {
            await Scenario.Start(copy, critic);
            return critic.Failure;
        }
        catch (Exception failure)
        {
            // The log knows more of it.
            return critic.Failure ?? failure.Message;
        }
        finally
        {
            restore();
        }
    }

    /// <summary>How those things of the town look that the steps show, hide or move.</summary>
    /// <returns>Gives them that look again.</returns>
    static Action RememberTown(ScenarioStepData[] steps)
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

    /// <summary>Sees what goes wrong.</summary>
    sealed class Critic(ScenarioData scene) : IScenarioObserver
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
