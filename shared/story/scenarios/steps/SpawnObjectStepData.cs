using System.Numerics;

namespace Corvane;

/// <summary>Creates a character or an object.</summary>
public abstract class SpawnObjectStepData : ScenarioStepData, IScenarioVarHolder
{
    /// <summary>The rotation of the object in degrees. Zero keeps the default rotation.</summary>
    public Vector3 rotation;

    /// <summary>The possible positions of the object, in cells. One of them is chosen at random.</summary>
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
