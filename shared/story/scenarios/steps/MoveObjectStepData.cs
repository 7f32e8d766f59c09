using System.Numerics;

namespace Corvane;

/// <summary>A thing moves along a path.</summary>
public class MoveObjectStepData : ScenarioStepData, IScenarioVarHolder
{
    public PrefabVar entity = new();
    public Vector3[] positions = [];
    public float speed;

    /// <inheritdoc cref="MoveCharacterStepData.destroyOnComplete"/>
    public bool destroyOnComplete;

    public IEnumerable<ScenarioVar> ScenarioVars => [entity];
    public override string editorDescription => "Move " + Bold(entity.Caption);

    public override bool Validate(out string? error) =>
        entity.IsEmpty ? Fail("No character", out error)
        : positions.Length == 0 ? Fail("No positions", out error)
        : speed <= 0 ? Fail("Invalid speed", out error)
        : base.Validate(out error);
}
