using System.Numerics;

namespace Corvane;

/// <summary>Brings something in.</summary>
public abstract class SpawnObjectStepData : ScenarioStepData, IScenarioVarHolder
{
    /// <summary>In degrees; the object keeps its own without one.</summary>
    public Vector3 rotation;

    /// <summary>At one of them.</summary>
    public Vector3[] positions = [];

    public abstract ScenarioVar ObjectVar { get; }

    public IEnumerable<ScenarioVar> ScenarioVars => [ObjectVar];
    public override string editorDescription => "Spawn " + Bold(ObjectVar.Caption);

    public override bool Validate(out string? error) =>
        ObjectVar.IsEmpty ? Fail("No object", out error)
        : positions.Length == 0 ? Fail("No positions", out error)
        : base.Validate(out error);
}

public class SpawnCharacterStepData : SpawnObjectStepData
{
    public CharacterVar character = new();

    public override ScenarioVar ObjectVar => character;
}

public class SpawnPrefabStepData : SpawnObjectStepData
{
    public PrefabVar prefab = new();

    public override ScenarioVar ObjectVar => prefab;
}
