using System.Numerics;

namespace Corvane;

/// <summary>Somebody walks.</summary>
public class MoveCharacterStepData : ScenarioStepData, IScenarioVarHolder
{
    public CharacterVar character = new();
    public Vector3[] positions = [];

    /// <summary>Leaves the stage there.</summary>
    public bool destroyOnComplete;

    public IEnumerable<ScenarioVar> ScenarioVars => [character];
    public override string editorDescription => "Move " + Bold(character.Caption);

    public override bool Validate(out string? error) =>
        character.IsEmpty ? Fail("No character", out error)
        : positions.Length == 0 ? Fail("No positions", out error)
        : base.Validate(out error);
}
