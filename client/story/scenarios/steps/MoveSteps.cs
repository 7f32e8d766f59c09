using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Makes a character walk along a path.</summary>
public sealed class MoveCharacterStep(MoveCharacterStepData data, Scenario scenario) : ScenarioStep<MoveCharacterStepData>(data, scenario)
{
    protected override async Task StartInternal()
    {
        var character = await Scenario.GetObject<CharacterBehaviour>(data.character) ?? throw new AbortScenarioException($"No character {data.character.name}");
        await character.MovePath(Array.ConvertAll(data.positions, FieldSpace.ToWorldWithHeight));
        if (character.IsDestroyed)
            return;
        character.LookAtViewer();
        if (data.destroyOnComplete)
            Scenario.DestroyObject(data.character, character);
    }
}

/// <summary>Moves an object along a path.</summary>
public sealed class MoveObjectStep(MoveObjectStepData data, Scenario scenario) : ScenarioStep<MoveObjectStepData>(data, scenario)
{
    protected override async Task StartInternal()
    {
        var thing = await Scenario.GetObject(data.entity) ?? throw new AbortScenarioException($"No object {data.entity.name}");
        var path = Array.ConvertAll(data.positions, FieldSpace.ToWorldWithHeight);
        thing.WorldPosition = path[0];
        // The front of boats and other models points to -z. As they face a point so close ahead, they turn only at the corners of the path.
        var options = new PathOptions { Forward = -Vector3.UnitZ, LookAhead = .01f };
        if (data.speed > 0 && path.Length > 1)
            await thing.FollowPath(path, Utils.GetMoveDuration(path, data.speed), options, Ease.Linear).Ended;
        else
            thing.WorldPosition = path[^1];
        if (data.destroyOnComplete && !thing.IsDestroyed)
            Scenario.DestroyObject(data.entity, thing);
    }
}
