using System.Numerics;

namespace Corvane;

/// <summary>Moves an object along a path.</summary>
public class MoveObjectStepData : ScenarioStepData, IScenarioVarHolder
{
    public PrefabVar entity = new();
    public Vector3[] positions = [];
    public float speed;

    /// <summary>Whether the object disappears at the end of the path.</summary>
    public bool destroyOnComplete;

    public IEnumerable<ScenarioVar> ScenarioVars => [entity];
    public override string editorDescription => "Move " + Bold(entity.Caption);

    public override bool Validate(out string? error) =>
        entity.IsEmpty ? Fail("No character", out error)
        : positions.Length == 0 ? Fail("No positions", out error)
        : speed <= 0 ? Fail("Invalid speed", out error)
        : base.Validate(out error);
}
