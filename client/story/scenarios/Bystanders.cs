using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

/// <summary>The people of the town who are hidden during a scenario, because they appear in it or would stand too close to its characters.</summary>
sealed class Bystanders
{
    /// <summary>The minimum distance between other people and the positions of the scenario's characters, in world units.</summary>
    const float FreeRadius = 1.5f;

    readonly List<CharacterBehaviour> _hidden = [];

    public void Hide(Scenario scenario)
    {
        if (WorldController.Instance?.CurrentScene is not { } scene)
            return;
        var occupied = scenario.Data.Nodes.SelectMany(node => node switch
        {
            SpawnCharacterStepData spawn => spawn.positions,
            MoveCharacterStepData move => move.positions,
            _ => [],
        }).Select(FieldSpace.ToWorldWithHeight).ToArray();
        // Include inactive people: they may be hidden only for a moment, and would come back during the scenario.
        foreach (var person in scene.Object.AllBelow<CharacterBehaviour>(inactive: true))
        {
            bool isTooClose = Array.Exists(occupied, position => Vector3.Distance(position, person.Object.WorldPosition) < FreeRadius);
            if (!isTooClose && !scenario.HasCharacter(person.data))
                continue;
            person.SetVisible(false);
            _hidden.Add(person);
        }
    }

    public void ShowAgain() => _hidden.ForEach(person => person.Alive()?.SetVisible(true));
}
