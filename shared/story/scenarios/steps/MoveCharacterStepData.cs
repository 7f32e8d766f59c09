using System.Numerics;

namespace Corvane;

/// <summary>Makes a character walk along a path.</summary>
public class MoveCharacterStepData : ScenarioStepData, IScenarioVarHolder
{
    public CharacterVar character = new();

    /// <summary>The path. It should begin where the character is, otherwise the character jumps to its beginning.</summary>
    public Vector3[] positions = [];

    /// <summary>Whether the character disappears at the end of the path.</summary>
    public bool destroyOnComplete;

    public IEnumerable<ScenarioVar> ScenarioVars => [character];
    public override string editorDescription => "Move " + Bold(character.Caption);

    public override bool Validate(out string? error) =>
        character.IsEmpty ? Fail("No character", out error)
        : positions.Length == 0 ? Fail("No positions", out error)
        : base.Validate(out error);
}
